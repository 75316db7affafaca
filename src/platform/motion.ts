/** Phones always show the app's transitions. */
export const prefersReducedMotion = () => false;
