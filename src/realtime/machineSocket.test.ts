/*
 * Checks how the text fields of a socket message become values, with one field for each kind of
 * text.
 */
import { transformStringToData } from './machineSocket';

test('texts of the socket become values, but names of digits stay texts', () => {
  const texts = {
    power: ' 80 ',
    isActive: 'TRUE',
    accountId: 'null',
    speed: '',
    errorMsg: 'low',
    imei: '0860',
    lastPowerOffAt: null,
  };
  // `Number` ignores spaces and turns an empty text into 0; `imei` is a text field, so its leading
  // zero stays.
  expect(transformStringToData(texts)).toEqual({
    power: 80,
    isActive: true,
    accountId: null,
    speed: 0,
    errorMsg: 'low',
    imei: '0860',
    lastPowerOffAt: null,
  });
});
