/** Phones have theirs in the app. */
export async function loadMapLibrary() {}
