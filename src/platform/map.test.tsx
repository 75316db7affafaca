/*
 * Drives `MapView` through a mocked native map: `mockMap` keeps the latest props, so that tests
 * can fire the map's events by hand, and also serves as the handle that receives camera orders. A
 * test opens the map, makes it ready, then queues a camera answer before each rest, because the
 * view asks for the camera whenever a region change completes. `MapPin` is rendered alone, without
 * a map around it.
 */
import { act, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { MapPin, MapView } from './map';
import type { MapHandle, MapMarker, MapProps, Place } from './map.types';

jest.mock('./position', () => ({ hasPositionPermission: async () => false }));
/**
 * Its name must begin with `mock`: Jest lifts the factory below above the other code and lets it
 * use only such outer variables.
 */
const mockMap = {
  props: {} as Record<string, (...args: unknown[]) => void>,
  animateCamera: jest.fn(),
  getCamera: jest.fn(),
};
jest.mock('react-native-maps', () => {
  const { useImperativeHandle } = jest.requireActual('react');
  const { View } = jest.requireActual('react-native');
  return {
    __esModule: true,
    default: ({ ref, children, ...props }: { ref: never; children: never }) => {
      mockMap.props = props;
      useImperativeHandle(ref, () => mockMap);
      return children;
    },
    Marker: View,
    Polygon: View,
  };
});

const HOME = { latitude: 24, longitude: 121 };
const SPAN = { latitudeDelta: 0.01, longitudeDelta: 0.01 };
const cameraAt = (center: Place, zoom = 16) => mockMap.getCamera.mockResolvedValueOnce({ center, zoom });
/**
 * Asynchronous, because the view waits for the camera's answer before it reports a rest or moves.
 */
const rest = (region: Place) =>
  act(async () => {
    mockMap.props.onRegionChangeComplete?.({ ...region, ...SPAN }, {});
  });
const marker = (key: string, latitude: number): MapMarker => ({
  ...{ key, label: key, place: { latitude, longitude: 121 } },
  look: { picture: 1, width: 46, height: 52 },
});

async function open(props: Partial<MapProps> = {}) {
  const map = createRef<MapHandle>();
  const onRest = jest.fn();
  render(<MapView ref={map} start={{ center: HOME, zoom: 16 }} onRest={onRest} {...props} />);
  await act(async () => {});
  return { moveTo: (center: Place) => map.current?.moveTo({ center }), rests: onRest.mock.calls };
}
const ready = () => act(async () => mockMap.props.onMapReady?.());

// This forgets calls, not queued answers: a `cameraAt` that a test leaves unused would answer in
// the next one.
beforeEach(() => jest.clearAllMocks());

test('what is asked of the map before it is ready happens then, after it has told where it begins', async () => {
  const { moveTo, rests } = await open();
  const away = { latitude: 25, longitude: 121 };
  moveTo(away);
  expect(mockMap.animateCamera).not.toHaveBeenCalled();
  await ready();
  expect(rests).toEqual([[{ region: expect.objectContaining(HOME), zoom: 16 }]]);
  expect(mockMap.animateCamera.mock.calls).toEqual([[{ center: away }, expect.anything()]]);
});

test('a map that comes to rest outside its bounds is led back before anybody hears of it', async () => {
  const bounds = { northEast: { latitude: 25, longitude: 122 }, southWest: { latitude: 22, longitude: 118 } };
  const { rests } = await open({ bounds });
  await ready();
  cameraAt({ latitude: 26, longitude: 121 });
  await rest({ latitude: 26, longitude: 121 });
  expect(mockMap.animateCamera.mock.calls[0]?.[0]).toEqual({ center: { latitude: 25, longitude: 121 } });
  // A hair beyond the bound has to count as inside, or a map led back to its edge might be led
  // back again and again. The region's own 25.02 plays no part, since the camera's centre decides.
  cameraAt({ latitude: 25.00001, longitude: 121 }, 12);
  await rest({ latitude: 25.02, longitude: 121 });
  // Still one move; two rests, counting the one told at the beginning; and the zoom is the
  // camera's 12, not the 16 it started with.
  expect([mockMap.animateCamera.mock.calls.length, rests.length, rests[1]?.[0].zoom]).toEqual([1, 2, 12]);
});

test('only markers near the place of the latest rest are on the map, however late its camera answers', async () => {
  await open({ markers: [marker('home', 24), marker('beside', 24.009), marker('far', 24.03)] });
  const shown = () => screen.queryAllByLabelText(/./).map(({ props }) => props.accessibilityLabel);
  // Until the map is ready there is no region to be near to, so no marker is drawn.
  expect(shown()).toEqual([]);
  await ready();
  expect(shown()).toContain('home');

  let answer = (_: unknown) => {};
  // Holds back the first rest's camera. The second rest raises the count meanwhile, so the late
  // answer belongs to an old turn and is dropped.
  mockMap.getCamera.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await rest({ latitude: 24.03, longitude: 121 });
  cameraAt(HOME);
  await rest(HOME);
  await act(async () => answer({ center: { latitude: 24.03, longitude: 121 }, zoom: 16 }));
  // The region spans 0.01 and so ends at 24.005: 'beside' at 24.009 shows because some margin is
  // kept around it, 'far' at 24.03 lies beyond that too.
  expect(shown()).toEqual(['home', 'beside']);
});

test("a pin that glides comes along on an iPhone too, whose map can't move it by itself", () => {
  const pinAt = (latitude: number) => (
    <MapPin place={{ latitude, longitude: 121 }} glideMs={100} look="">
      {null}
    </MapPin>
  );
  const { rerender, toJSON } = render(pinAt(24));
  // Only on Android does the coordinate stay at the first place while the system glides the pin;
  // here it must follow at once.
  rerender(pinAt(25));
  expect(toJSON()).toMatchObject({ props: { coordinate: { latitude: 25 } } });
});
