/*
 * Checks when a position permission counts as held, on phones with a mocked expo-location and in a
 * browser with a made-up navigator. The browser tests run on a fake clock, so that waiting 15
 * seconds takes no time and the age of a fix is known.
 */
import * as Location from 'expo-location';
import { hasPositionPermission, requestPositionPermission } from './position';
import * as browser from './position.web';

// Jest lifts this above the imports, so `./position` gets the mocks too.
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

describe('in a browser', () => {
  const HERE = { coords: { latitude: 24.8, longitude: 121, accuracy: 5 }, timestamp: Date.now() };
  const getCurrentPosition = jest.fn();
  const open = (state: 'granted' | 'prompt') => {
    const permissions = { query: async () => ({ state }) };
    globalThis.navigator = { geolocation: { getCurrentPosition }, permissions } as never;
  };
  const FIX = { timeoutMs: 15_000, maximumAgeMs: 60_000 };

  beforeEach(() => {
    // The clock starts at the fix's own time, which makes it fresh for `maximumAgeMs`.
    jest.useFakeTimers({ now: HERE.timestamp });
    getCurrentPosition.mockReset();
  });
  afterEach(() => jest.useRealTimers());

  test('one fix is enough to ask and to know the place, and none is taken to ask what is allowed', async () => {
    open('prompt');
    // Answers a single call. The count of 1 below shows that `takePosition` used the same fix
    // again.
    getCurrentPosition.mockImplementationOnce((take) => take(HERE));
    expect(await browser.requestPositionPermission()).toBe('granted');
    expect(await browser.takePosition(FIX)).toEqual(HERE);
    expect(getCurrentPosition).toHaveBeenCalledTimes(1);
    open('granted');
    expect(await browser.requestPositionPermission()).toBe('granted');
    expect(getCurrentPosition).toHaveBeenCalledTimes(1);
  });

  test('nobody waits on under an open question; a late answer still tells the place', async () => {
    open('prompt');
    // Holds the success callback of the latest request, to be called when the test chooses.
    let answer = (_: typeof HERE) => {};
    getCurrentPosition.mockImplementation((take) => {
      answer = take;
    });
    // Not awaited yet: the promise settles only after the clock has been moved on.
    const asked = browser.requestPositionPermission();
    await jest.advanceTimersByTimeAsync(15_000);
    expect(await asked).toBe('unanswered');

    const onLate = jest.fn();
    // The catch is attached before the clock moves, or the rejection would go unhandled. Code 3 is
    // the browser's timeout.
    const fix = browser.takePosition({ ...FIX, onLate }).catch(({ code }) => code);
    await jest.advanceTimersByTimeAsync(15_000);
    expect(await fix).toBe(3);
    answer(HERE);
    // Moves no time, but lets waiting promises run.
    await jest.advanceTimersByTimeAsync(0);
    expect(onLate).toHaveBeenCalledWith(HERE);
  });
});
