import { Colors } from './colors';

/** What stands out, and from what. `PrimaryButton` brings its own. */
export const Shadows = {
  CARD: { boxShadow: `0px 2px 8px ${Colors.PRIMARY_2_OPACITY20}` },
  ON_MAP: { boxShadow: `0px 2px 8px ${Colors.PRIMARY_2_OPACITY30}` },
  /** Sheets and footers, over what scrolls behind them. */
  AT_BOTTOM: { boxShadow: `0px -4px 10px ${Colors.PRIMARY_2_OPACITY30}` },
} as const;
