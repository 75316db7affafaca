/** Value → label, both texts. */
export type PickerItems = Record<string, string>;

export type PickerListProps = {
  visible?: boolean;
  title?: string;
  value: string;
  itemsNameMap?: PickerItems;
  onClose: () => void;
  /**
   * Confirming an empty list gives `null`, as there is no row to choose.
   */
  onConfirm: (value: string | null) => void;
};
