/** A browser keeps what pages of other sites have left, and lets no site clear it for them. */
export const clearWebData = async () => {};
