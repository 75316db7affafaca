import * as Location from 'expo-location';
import { hasPositionPermission, requestPositionPermission } from './position';

jest.mock('expo-location', () => ({
  getForegroundPermissionsAsync: jest.fn(),
  requestForegroundPermissionsAsync: jest.fn(),
}));

test.each([
  ['an iPhone', {}, true],
  ['the true position on Android', { android: { accuracy: 'fine' } }, true],
  ['an approximate position on Android', { android: { accuracy: 'coarse' } }, false],
])('a permission for %s', async (_, detail, isHeld) => {
  const answer = { status: 'granted', granted: true, ...detail } as Location.LocationPermissionResponse;
  jest.mocked(Location.getForegroundPermissionsAsync).mockResolvedValue(answer);
  jest.mocked(Location.requestForegroundPermissionsAsync).mockResolvedValue(answer);
  expect(await hasPositionPermission()).toBe(isHeld);
  expect((await requestPositionPermission()) === 'granted').toBe(isHeld);
});
