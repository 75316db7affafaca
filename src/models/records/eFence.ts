/** An action that the service takes when a machine enters an area; its `type` and settings decide the rider's hint. */
export type EnterAction = Record<string, unknown>;

export type EFenceProperties = {
  polygon?: [latitude: number, longitude: number][];
  color?: string;
  isEFenceShowOnApp?: boolean;
  enterActions?: EnterAction[];
  /** The lowest number wins. */
  priority?: number;
};
export type EFenceRecord = EFenceProperties & { id: number | string; properties: EFenceProperties };

/** Ids of the areas that the machine was in → the moment, in milliseconds. */
export type EFenceMembership = Record<string, number | null>;
export type EFenceStatusRecord = {
  multiFeatureEfenceRecord?: EFenceMembership[];
  efence?: { outside?: number | null; return?: unknown };
};

/** `metaValue` is the JSON text of an `EFenceStatusRecord` for the key "efence_status". */
export type ScooterMetaRecord = { scooterId?: number; metaKey?: string; metaValue?: string | null };
