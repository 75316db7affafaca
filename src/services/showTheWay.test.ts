/*
 * Lets the first address fail and checks the second one.
 */
import { Linking, Platform } from 'react-native';
import { showTheWay } from './showTheWay';

test('a phone without the map app shows the way in its browser', async () => {
  jest.replaceProperty(Platform, 'OS', 'ios');
  // One rejection stands for the missing map app; later calls succeed.
  const open = jest
    .spyOn(Linking, 'openURL')
    .mockRejectedValueOnce(new Error('No app for it.'))
    .mockResolvedValue(true);
  await showTheWay({ latitude: 24.8, longitude: 121 }, { latitude: 24.79, longitude: 120.99 });
  // The rider is the origin, the place the destination, latitude first.
  expect(open).toHaveBeenLastCalledWith(
    'https://www.google.com/maps/dir/?api=1&travelmode=walking&origin=24.8,121&destination=24.79,120.99',
  );
});
