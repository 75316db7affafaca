/** What the checkout of a contract's damages is about. */
export const damagesSubject = (userContractId: number) => `damages/${userContractId}`;
