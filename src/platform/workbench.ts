/** On phones there is no workbench: the app always opens as riders see it. */
export const workbenchRequest = () => null as { look: string } | { screen: string; params: object } | null;
