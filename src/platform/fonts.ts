/** On phones the font is part of the build. */
export function loadFonts(_untilNobodyWaits: () => Promise<void>) {}
