/*
 * Checks how the path of a photo becomes an address on each platform, and what `documentForm`
 * hands over for the upload.
 */
import { Platform } from 'react-native';
import { appendPhoto, compressPhoto } from '@/platform/photo';
import { composePhotoURI, documentForm } from './documentForm';

// No file is read or compressed, and the call of `appendPhoto` can be examined.
jest.mock('@/platform/photo');

test.each([
  ['android', '/data/x.jpg', 'file:///data/x.jpg'],
  ['android', 'file:///data/x.jpg', 'file:///data/x.jpg'],
  ['ios', '/data/x.jpg', '/data/x.jpg'],
  ['android', undefined, ''],
] as const)('on %s the address of %s is %s', (os, path, address) => {
  jest.replaceProperty(Platform, 'OS', os);
  expect(composePhotoURI(path)).toBe(address);
});

test('a smaller copy is uploaded, named after the moment', async () => {
  // The name of the file comes from the current time, so the clock has to stand still to be
  // compared.
  jest.useFakeTimers({ now: new Date('2026-05-01T09:30:00+08:00') });
  jest.mocked(compressPhoto).mockResolvedValue('smaller');
  const form = await documentForm({ path: 'photo' }, 'frontIdCard');
  expect(appendPhoto).toHaveBeenCalledWith(form, 'file', { name: '2026-05-01T09:30:00+08:00.jpg', address: 'smaller' });
});
