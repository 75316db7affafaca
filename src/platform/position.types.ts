export type Position = {
  coords: { latitude: number; longitude: number; accuracy?: number | null };
  timestamp: number;
};

/** `code` is one of the position error codes: -1 internal, 1 denied, 2 unavailable, 3 time-out, 4 no play service, 5 settings. */
export type PositionError = { code: number; message: string };

export type FixOptions = {
  timeoutMs: number;
  maximumAgeMs: number;
  /** Takes a fix that comes after the time-out. */
  onLate?: (position: Position) => void;
};

/** What the system answered: "granted" is the only answer that allows a fix. null: the platform has no such permission. */
export type PermissionAnswer = string | null;

export type PositionModule = {
  /** One fix; rejects with a `PositionError`. Never opens a system dialog. */
  takePosition(options: FixOptions): Promise<Position>;
  /**
   * Asks for the position while the app is in use; the system shows its dialog at most once. The rider may take his time
   * for it. A browser's question can stay open for good, so there the answer is "unanswered" after a while.
   */
  requestPositionPermission(): Promise<PermissionAnswer>;
  /** Whether a fix is allowed, without asking for it. */
  hasPositionPermission(): Promise<boolean>;
};
