/** What happens to a machine that enters an area. */
export type EnterAction = {
  /** "noThrottle", "disableCommands", "toNormalSpeed", "slowdown" and others that riders are not told of. */
  action: string;
  /** For "disableCommands": what riders can't do there, by command. */
  commandsToDisable?: { user?: Record<string, unknown> };
};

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
