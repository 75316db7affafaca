/*
 * Tests the patterns for the texts of an invoice, and then the form hook without its screen. The
 * hook is rendered with a stored account, and the helpers type into it, switch the kind and read
 * the fields and the update that would be sent.
 */
import { act, renderHook } from '@testing-library/react-native';
import { invoiceKeysEnum as Kind } from '@/constants/invoice';
import { User } from '@/models/user';
import { getFieldInputTextIsValid } from './invoiceRules';
import { useInvoiceInfoForm } from './useInvoiceInfoForm';

// The wrong texts each miss by one thing, such as a digit too few or too many, a leading space, a
// small letter or a missing slash. Kinds without a pattern, unknown ones included, accept
// anything.
test.each([
  [Kind.TAX_ID_NUMBER, '12345678', true],
  [Kind.TAX_ID_NUMBER, '1234567', false],
  [Kind.TAX_ID_NUMBER, '123456789', false],
  [Kind.TAX_ID_NUMBER, '1234567A', false],
  [Kind.TAX_ID_NUMBER, ' 12345678', false],
  [Kind.CITIZEN_DIGITAL_CERTIFICATE, 'aB12345678901234', true],
  [Kind.CITIZEN_DIGITAL_CERTIFICATE, 'A123456789012345', false],
  [Kind.CITIZEN_DIGITAL_CERTIFICATE, 'AB123456789012345', false],
  [Kind.MOBILE_BARCODE, '/AB1.+-9', true],
  [Kind.MOBILE_BARCODE, '/ab1.+-9', false],
  [Kind.MOBILE_BARCODE, 'AB1.+-90', false],
  [Kind.MOBILE_BARCODE, '/AB1.+-90', false],
  [Kind.USER_CARRIER, '', true],
  ['a kind of tomorrow', 'anything', true],
])('%s takes "%s": %s', (type, text, isValid) => {
  expect(getFieldInputTextIsValid(type, text)).toBe(isValid);
});

const stored = new User({
  companyTitle: '好朋友有限公司',
  taxIdNumber: '12345678',
  naturalPersonCertificationNumber: null,
  mobilePhoneCarrierBarcode: '/STORED1',
  npoban: '919',
});

function openForm(invoiceSetting: string, userProfile = stored) {
  const setInvoiceSettingHasChanged = jest.fn();
  const { result, rerender } = renderHook(
    (type: string) => useInvoiceInfoForm({ invoiceSetting: type, userProfile, setInvoiceSettingHasChanged }),
    { initialProps: invoiceSetting },
  );
  // Renders the same hook again with another kind, as the screen does when a row is pressed, so
  // its state is kept.
  return {
    choose: rerender,
    // Counts calls of the setter, whatever value they pass.
    hasChanged: () => setInvoiceSettingHasChanged.mock.calls.length > 0,
    type: (index: 0 | 1, text: string) => act(() => result.current.formFieldInputsText[index]?.set(text)),
    fields: () => result.current.formFieldInputsText.map(({ value, isValid }) => [value, isValid]),
    update: () => result.current.getUpdateInvoiceInfo(),
  };
}

// There are two texts for any of these kinds, and unused ones are empty. The stored null of the
// certificate becomes an empty string as well.
test.each([
  [Kind.USER_CARRIER, ['', ''], { invoiceSetting: 'UserCarrier' }],
  [
    Kind.TAX_ID_NUMBER,
    ['好朋友有限公司', '12345678'],
    { companyTitle: '好朋友有限公司', taxIdNumber: '12345678', invoiceSetting: 'TaxIDNumber' },
  ],
  [
    Kind.CITIZEN_DIGITAL_CERTIFICATE,
    ['', ''],
    { naturalPersonCertificationNumber: '', invoiceSetting: 'CitizenDigitalCertificate' },
  ],
  [Kind.MOBILE_BARCODE, ['/STORED1', ''], { mobilePhoneCarrierBarcode: '/STORED1', invoiceSetting: 'MobileBarcode' }],
])('%s begins with what is stored and sends its own fields only', (type, texts, update) => {
  const form = openForm(type);
  expect(form.fields().map(([value]) => value)).toEqual(texts);
  expect(form.update()).toEqual(update);
  expect(form.hasChanged()).toBe(false);
});

test('a company needs its number, not its name', () => {
  const form = openForm(Kind.TAX_ID_NUMBER, new User({}));
  // An empty name is valid, but an empty number isn't, as it needs 8 digits.
  expect(form.fields()).toEqual([
    ['', true],
    ['', false],
  ]);
  form.type(1, '87654321');
  expect(form.fields()[1]).toEqual(['87654321', true]);
  expect(form.hasChanged()).toBe(true);
});

test('another kind begins with what is stored, not with what was typed', () => {
  const form = openForm(Kind.MOBILE_BARCODE);
  form.type(0, '/TYPED12');
  form.choose(Kind.TAX_ID_NUMBER);
  expect(form.fields()[0]).toEqual(['好朋友有限公司', true]);
  // Going back to the barcode must not bring '/TYPED12' back, though it would be valid.
  form.choose(Kind.MOBILE_BARCODE);
  expect(form.fields()[0]).toEqual(['/STORED1', true]);
});
