/**
 * Fixed design values for text, icons, paddings and colours, grouped by kind. Colours build on one
 * brand palette, which is spread into the colour tokens and also reused there by role. The other
 * groups stand alone.
 */
const fontFamily = 'Noto Sans TC';

/**
 * The constant assertion keeps weights as literals such as '700'; widened to string, they would no
 * longer fit React Native's style types.
 */
export const typographyTokens = {
  headline2Bold: { fontFamily, fontSize: 24, lineHeight: 34, fontWeight: '700' },
  textBaseRegular: { fontFamily, fontSize: 14, lineHeight: 20, fontWeight: '400' },
  textLGRegular: { fontFamily, fontSize: 17, lineHeight: 24, fontWeight: '400' },
} as const;

/**
 * Height and width are equal, so an icon keeps a square box: 24 by 24 or 36 by 36.
 */
export const iconSizeTokens = {
  normal: { height: 24, width: 24 },
  large: { height: 36, width: 36 },
} as const;

/** One padding each: edge (y vertical, x horizontal, t top, b bottom) and size in points. */
export const spacingTokens = {
  py2: { paddingVertical: 2 },
  px2: { paddingHorizontal: 2 },
  pt2: { paddingTop: 2 },
  pb2: { paddingBottom: 2 },
  py4: { paddingVertical: 4 },
  px4: { paddingHorizontal: 4 },
  pt4: { paddingTop: 4 },
  pb4: { paddingBottom: 4 },
  py8: { paddingVertical: 8 },
  px8: { paddingHorizontal: 8 },
  pt8: { paddingTop: 8 },
  pb8: { paddingBottom: 8 },
  py12: { paddingVertical: 12 },
  px12: { paddingHorizontal: 12 },
  pt12: { paddingTop: 12 },
  pb12: { paddingBottom: 12 },
  py16: { paddingVertical: 16 },
  px16: { paddingHorizontal: 16 },
  pt16: { paddingTop: 16 },
  pb16: { paddingBottom: 16 },
  py24: { paddingVertical: 24 },
  px24: { paddingHorizontal: 24 },
  pt24: { paddingTop: 24 },
  pb24: { paddingBottom: 24 },
  py32: { paddingVertical: 32 },
  px32: { paddingHorizontal: 32 },
  pt32: { paddingTop: 32 },
  pb32: { paddingBottom: 32 },
  py48: { paddingVertical: 48 },
  px48: { paddingHorizontal: 48 },
  pt48: { paddingTop: 48 },
  pb48: { paddingBottom: 48 },
  py64: { paddingVertical: 64 },
  px64: { paddingHorizontal: 64 },
  pt64: { paddingTop: 64 },
  pb64: { paddingBottom: 64 },
} as const;

/**
 * A new value here reaches the roles that refer to it, but not the translucent fills, which spell
 * out their own hex. The slow zone shows both: its border follows brandYellow, while its fill
 * '#FFD700CC' repeats the same yellow with an alpha of CC, 204 of 255 or 80 percent. Change the
 * two together, or border and fill drift apart. The same goes for the no-parking and no-throttle
 * zones and for maskWatermark, which repeats brandSecondary.
 */
const brand = {
  brandPrimary: '#00513F',
  brandPrimaryFocus: '#003D2F',
  brandSecondary: '#69D7A5',
  brandSecondaryLight: '#C3EFDB',
  brandYellow: '#FFD700',
  brandPromote: '#F87227',
  brandRed: '#FF7C6A',
} as const;

/** Colours by role. Status colours and zone borders are brand colours. */
export const colorTokens = {
  ...brand,
  backgroundDefault: '#F7F7F7',
  backgroundFill: '#FFFFFF',
  maskCamera: '#00000066',
  maskWatermark: '#69D7A5CC',
  neutralBlack: '#000000',
  neutralDark: '#474341',
  neutralBase: '#B3ABA7',
  neutralLight: '#D9D5D3',
  neutralUltraLight: '#ECEBE9',
  neutralWhite: '#FFFFFF',
  statusError: brand.brandRed,
  statusErrorBackground: '#FFE5E1',
  statusWarning: brand.brandYellow,
  statusWarningBackground: '#FFF5CC',
  statusSuccess: brand.brandSecondary,
  statusSuccessBackground: '#E1F7ED',
  geoEFenceOperationalZoneBorder: brand.brandSecondary,
  geoEFenceOutOfOperationalZoneFill: '#47434166',
  geoEFenceSlowZoneBorder: brand.brandYellow,
  geoEFenceSlowZoneFill: '#FFD700CC',
  geoEFenceNoParkingZoneBorder: brand.brandPromote,
  geoEFenceNoParkingZoneFill: '#F87227CC',
  geoEFenceNoThrottleZoneBorder: brand.brandRed,
  geoEFenceNoThrottleZoneFill: '#FF7C6ACC',
} as const;
