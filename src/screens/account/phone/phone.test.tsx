/*
 * Tests the number entry and the code page: first the plain functions that read a number and fill
 * the boxes, then both screens against a fake service. Answers are keyed by method and path, and
 * can be replaced while a screen is open, so one test can see a refusal and then a success. The
 * screens are worked through labels and button texts, and judged by their moves, their requests
 * and the texts they show.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { TextInput } from 'react-native';
import { setNetworkTimeoutOpener } from '@/api/errorChain';
import { ScreenNames as S } from '@/constants/screenNames';
import { useUserActionRecorderStore } from '@/stores/userActionRecorderStore';
import { type Answers, noAnswer } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { afterKey, afterText } from './codeBoxes';
import { PhoneNumberConfirmVerificationCodeScreen } from './PhoneNumberConfirmVerificationCodeScreen';
import { PhoneNumberSendVerifiedCodeScreen } from './PhoneNumberSendVerifiedCodeScreen';
import { readPhoneNumber } from './phoneNumber';

const SENT = '0912345678';
// The columns are the typed text, the number read from it, canSend and isFormatWrong.
// '09123456789' loses its 0 and is cut to nine digits, whereas '9123456789' has no 0 to lose,
// keeps ten digits and is too long.
test.each([
  ['0912345678', SENT, true, false],
  ['912345678', SENT, true, false],
  // What follows the tenth character is dropped.
  ['09123456789', SENT, true, false],
  ['9123456789', undefined, false, false],
  ['', undefined, false, false],
  ['0', undefined, false, false],
  ['09 2345678', undefined, false, true],
  ['9a', undefined, false, true],
])('"%s"', (text, mobileNumber, canSend, isFormatWrong) => {
  // The number is compared just in the rows that give one.
  expect(readPhoneNumber(text)).toMatchObject({ canSend, isFormatWrong, ...(mobileNumber && { mobileNumber }) });
});

/**
 * An underscore stands for an empty box, so '12____' becomes '1', '2' and four empty texts.
 */
const code = (text: string) => [...text].map((digit) => digit.replace('_', ''));
/**
 * One millisecond past the time in which a Backspace is ignored. The last row below uses 100 and
 * shows that the limit itself is still ignored.
 */
const LATER = 101;
// The columns are the name, the boxes before, the box, the key, the milliseconds since the last
// key, the boxes after and the next focus. A null for the boxes after means that afterKey returns
// null.
test.each<[string, string, number, string, number, string | null, number | null]>([
  ['a digit goes into its box and on', '______', 0, '5', LATER, '5_____', 1],
  ['a digit replaces another', '123456', 2, '9', LATER, '129456', 3],
  ['the last box keeps the focus', '12345_', 5, '6', LATER, '123456', null],
  ['other keys do nothing', '______', 0, 'Enter', LATER, null, null],
  ['Backspace empties its box', '123___', 2, 'Backspace', LATER, '12____', null],
  ['Backspace in an empty box empties the one before', '123___', 3, 'Backspace', LATER, '12____', 2],
  ['Backspace in an empty first box', '______', 0, 'Backspace', LATER, null, null],
  ['a Backspace right after a digit', '1_____', 1, 'Backspace', 100, null, null],
])('%s', (_, before, box, key, ms, after, focus) => {
  expect(afterKey(code(before), box, key, ms)).toEqual(after && { code: code(after), ...(focus && { focus }) });
});

// The first box already holds a 7, so the first row also shows that a full text replaces what was
// there. A single '1' is ignored, because its key press has already put it in.
test.each([
  ['123456', { code: code('123456'), focus: 5 }],
  ['12345', null],
  ['12a456', null],
  ['1', null],
])('the text %s in a box', (text, change) => expect(afterText(code('7_____'), text)).toEqual(change));

const REQUEST = 'POST accounts/require-mobile-verification-code-for-update';
const VERIFY = 'POST accounts/verify-mobile-number-and-update';

test('the code page opens only when a code was sent', async () => {
  const { answers, moves } = await openScreen(
    <PhoneNumberSendVerifiedCodeScreen route={{ name: S.PHONE_NUMBER_VERIFY_SCREEN, params: {} }} />,
    { answers: { [REQUEST]: { error: 'TOO_MANY' } } },
  );
  fireEvent.changeText(screen.getByLabelText('手機號碼'), '912345678');
  await press('傳送驗證碼至手機');
  // After the refusal the page stays, and the number below is still there to be sent again.
  expect(moves).toEqual([]);
  expect(screen.getByDisplayValue('912345678')).toBeTruthy();

  answers[REQUEST] = {};
  await press('傳送驗證碼至手機');
  // The number was typed without its leading 0 and is handed on with it.
  expect(moves).toEqual([[S.PHONE_NUMBER_VERIFY_CONFIRM_SCREEN, { phoneNumber: SENT }]]);
});

describe('the code page', () => {
  function open(phoneNumber = '', answers: Answers = {}) {
    const route = { name: S.PHONE_NUMBER_VERIFY_CONFIRM_SCREEN, params: { phoneNumber } };
    return openScreen(<PhoneNumberConfirmVerificationCodeScreen route={route} />, { answers });
  }
  const paste = async (text: string) => {
    // Which box takes the text makes no difference, since afterText replaces the whole code.
    fireEvent.changeText(screen.getByLabelText('驗證碼第 2 位'), text);
    await pass();
  };

  test('a refused code empties the boxes, and the next one may pass', async () => {
    const recordAmplitudeEvent = jest.fn();
    useUserActionRecorderStore.setState({ recordAmplitudeEvent });
    const service = await open(SENT, { [VERIFY]: { error: 'EXPIRED' } });
    expect(screen.getByText('已發送驗證碼至 +886 ******678')).toBeTruthy();
    await paste('111111');
    expect(screen.getByText('驗證碼無效！')).toBeTruthy();
    expect(screen.queryAllByDisplayValue('1')).toEqual([]);
    expect(recordAmplitudeEvent).toHaveBeenCalledTimes(1);
    // The rider hears of it before anything else is asked.
    expect(service.requests.at(-1)?.call).toBe(VERIFY);

    service.answers[VERIFY] = { success: true };
    await paste('222222');
    expect(service.bodyOf(VERIFY)).toEqual({ mobileNumber: SENT, verificationCode: '222222' });
    expect(service.moves).toEqual([[S.PAYMENT_METHOD_SETTING_SCREEN]]);
  });

  // The columns are the name, the answer to the code, whether the page leads on and the number on
  // the account.
  test.each([
    ['without an answer', noAnswer(), true, SENT],
    ['that nothing is known of', noAnswer(), false, SENT],
    ['for a number that is to replace a verified one', noAnswer(), false, '+886900000000'],
  ])('a code %s leads on when the account shows the number', async (_, answer, leadsOn, mobileNumber) => {
    const openDialog = jest.fn();
    setNetworkTimeoutOpener(openDialog);
    // The flag is true, false and true for the three rows. In the last one the account has a
    // verified number, but not the one being checked, so the flag alone must not lead on.
    const profile = { id: 7, mobileNumber, mobileNumberVerified: leadsOn || mobileNumber !== SENT };
    const { moves } = await open(SENT, { [VERIFY]: answer, 'GET accounts/get-user-profile': profile });
    await paste('111111');
    await pass();
    expect(moves).toEqual(leadsOn ? [[S.PAYMENT_METHOD_SETTING_SCREEN]] : []);
    expect(openDialog).toHaveBeenCalledTimes(leadsOn ? 0 : 1);
    // Nobody has said so.
    expect(screen.queryByText('驗證碼無效！')).toBeNull();
  });

  // The first try gets no answer while the account still shows the number as unverified. The
  // second is refused, but by then the account shows it as verified, and that counts for more than
  // the refusal.
  test('a code whose answer was lost is refused as spent, and leads on', async () => {
    const PROFILE = 'GET accounts/get-user-profile';
    const profile = { id: 7, mobileNumber: SENT, mobileNumberVerified: false };
    const { answers, moves } = await open(SENT, { [VERIFY]: noAnswer(), [PROFILE]: profile });
    await paste('111111');
    Object.assign(answers, {
      [VERIFY]: { error: 'VALIDATION_FAILED' },
      [PROFILE]: { ...profile, mobileNumberVerified: true },
    });
    await paste('111111');
    expect(moves).toEqual([[S.PAYMENT_METHOD_SETTING_SCREEN]]);
  });

  test('a late refusal leaves the code alone that the rider is typing, a late yes leads on', async () => {
    const recordAmplitudeEvent = jest.fn();
    useUserActionRecorderStore.setState({ recordAmplitudeEvent });
    // Keeps the resolve function of each request, so the test decides when and in which order the
    // answers come.
    const replies: ((reply: object) => void)[] = [];
    const { moves } = await open(SENT, { [VERIFY]: () => new Promise((resolve) => replies.push(resolve)) });
    await paste('111111');
    // The 2 turns '111111' into '211111', which is a full code again and sends a second request,
    // the one that replies[1] answers below.
    fireEvent(screen.getByLabelText('驗證碼第 1 位'), 'keyPress', { nativeEvent: { key: '2' } });
    fireEvent(screen.getByLabelText('驗證碼第 6 位'), 'keyPress', { nativeEvent: { key: 'Backspace' } });
    replies[0]?.({ error: 'EXPIRED' });
    await pass();
    expect(screen.getByDisplayValue('2')).toBeTruthy();
    expect(screen.queryByText('驗證碼無效！')).toBeNull();
    // The refusal is still recorded once, although the rider sees no warning.
    expect(recordAmplitudeEvent).toHaveBeenCalledTimes(1);

    replies[1]?.({ success: true });
    await pass();
    expect(moves).toEqual([[S.PAYMENT_METHOD_SETTING_SCREEN]]);
  });

  test('a new code can be asked for after a minute', async () => {
    const service = await open(SENT);
    expect(screen.getByText('重新發送驗證碼 0:59')).toBeTruthy();
    // 54 seconds take the display from 0:59 to 0:05, and the next 5 bring the button.
    await pass(54_000);
    expect(screen.getByText('重新發送驗證碼 0:05')).toBeTruthy();
    await pass(5000);
    const { focus } = TextInput.prototype;
    // Forgets the focus calls made since the page opened, so that the count below covers just the
    // new code.
    jest.mocked(focus).mockClear();
    fireEvent.press(screen.getByText('點擊重新發送驗證碼'));
    await pass();
    expect(service.bodyOf(REQUEST)).toEqual({ mobileNumber: SENT });
    expect(screen.getByText('重新發送驗證碼 0:59')).toBeTruthy();
    // The boxes wait this long before their timer focuses the first one.
    await pass(500);
    expect(focus).toHaveBeenCalledTimes(1);
  });

  // Opened with an empty number, the page sends no write even for a full code and goes to
  // registration.
  test('without a number there is nothing to check', async () => {
    const service = await open();
    await paste('111111');
    expect(service.moves).toEqual([[S.REGISTER_SCREEN]]);
    expect(service.writes()).toEqual([]);
  });
});
