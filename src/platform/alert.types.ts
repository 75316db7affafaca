export type AlertButton = { text: string; onPress?: () => void };

export type SystemAlert = {
  title: string;
  message?: string;
  /** In their order from left to right; one "確定" when none are given. */
  buttons?: AlertButton[];
};
