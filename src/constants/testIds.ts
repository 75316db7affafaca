/** Names by which tests find what is no button; buttons have their id. */
export const TestIds = {
  unregisteredModal: 'unregisteredModal',
  stationSearchBar: 'stationSearchBar',
} as const;
