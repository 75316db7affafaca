/**
 * Font sizes from 10 to 56, each with a line height of about 1.4 times the size, as 20 gives 28.
 * Names don't rank by size: title3 has 24 and title2 has 22. The sizes title and title3 share
 * differ in line height only, 33 against 34.
 */
const fontFamily = 'Noto Sans TC';

/** The type scale. It sets no weight: each use adds its own. */
export const Typography = {
  superTitle: { fontFamily, fontSize: 56, lineHeight: 78 },
  largeTitle2: { fontFamily, fontSize: 48, lineHeight: 67 },
  largeTitle: { fontFamily, fontSize: 36, lineHeight: 50 },
  middleTitle: { fontFamily, fontSize: 32, lineHeight: 45 },
  title1: { fontFamily, fontSize: 28, lineHeight: 39 },
  title: { fontFamily, fontSize: 24, lineHeight: 33 },
  title2: { fontFamily, fontSize: 22, lineHeight: 31 },
  title3: { fontFamily, fontSize: 24, lineHeight: 34 },
  headline: { fontFamily, fontSize: 20, lineHeight: 28 },
  body: { fontFamily, fontSize: 18, lineHeight: 25 },
  text: { fontFamily, fontSize: 16, lineHeight: 22 },
  content: { fontFamily, fontSize: 17, lineHeight: 23 },
  caption1: { fontFamily, fontSize: 14, lineHeight: 20 },
  caption2: { fontFamily, fontSize: 12, lineHeight: 17 },
  caption3: { fontFamily, fontSize: 10, lineHeight: 14 },
} as const;
