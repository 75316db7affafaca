/** Zoom of the maps. Levels count from near to far; the other values are the map's own zoom. */
export const MapZoomLevels = {
  /** Above 15. */
  LEVEL_0: 0,
  /** Above 11, up to 15. */
  LEVEL_1: 1,
  /** Above 9, up to 11. */
  LEVEL_2: 2,
  /** 9 and less. */
  LEVEL_3: 3,
  LEVEL_INITIAL_ZOOM: 16,
  /** The nearest that a map shows. */
  LEVEL_0_ZOOM: 21,
  LEVEL_1_ZOOM: 15,
  LEVEL_2_ZOOM: 11,
  LEVEL_3_ZOOM: 9,
  /** The farthest. */
  LEVEL_4_ZOOM: 8,
} as const;

export const MapBoundaries = {
  northEast: { latitude: 25.659607, longitude: 122.922354 },
  southWest: { latitude: 21.633848, longitude: 117.245924 },
};
