/*
 * Checks what the station's sheet says about rates and pictures. `ratesToShow` and `coversOf` are
 * called directly with tables of cases, while the order of the models and the retry are checked on
 * rendered components. The plans differ in their first price, so the price in an expectation tells
 * which plan it came from.
 */
import { render, screen } from '@testing-library/react-native';
import { VehicleModelRidePlans } from '@/components/machine/VehicleModelRidePlans';
import { ridePlanBillingIntroFactory } from '@/models/ridePlanBilling';
import { refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { coversOf } from './StationPictures';
import { ratesToShow, StationRidePlanInfo } from './StationRidePlanInfo';

/**
 * Minutes and later rate are the same in all plans made here, which is why `text` needs the first
 * price alone.
 */
const rate = (minPrice: number, ridePlanStat = {}, model = 'SCOOTER') =>
  ridePlanBillingIntroFactory(model, { ridePlan: { minMinute: 6, minPrice, normalRate: 2 }, ridePlanStat });
const text = (minPrice: number) => `前 6 分鐘 ${minPrice} 元，後續 2 元`;
const models = [rate(18, { isFromScooterModel: true }, 'wgt'), rate(12, { isFromScooterModel: true }, '103pg')];

test.each([
  [
    'a pass, before the models',
    { isFromPassport: true },
    models,
    { kind: '校園優惠', label: '折扣', price: text(9), normalPrice: text(15) },
  ],
  [
    'models, before the station',
    { isFromRentalStation: true },
    models,
    { kind: '車種優惠', label: '車款', price: models },
  ],
  [
    'the station',
    { isFromRentalStation: true },
    [],
    { kind: '站點優惠', label: '折扣', price: text(9), normalPrice: text(15) },
  ],
  ['nothing special', {}, [], { kind: '一般費率', label: '價錢', price: text(15) }],
])('the rate of %s', (_, ridePlanStat, vehicleModelRidePlans, expected) => {
  // The plan costs 9 and the basic one 15, also in the case with nothing special: the 15 expected
  // there shows that the ordinary price is read from the basic plan.
  const rates = { ridePlan: rate(9, ridePlanStat), basicRidePlan: rate(15), vehicleModelRidePlans };
  // `isSpecial` is taken out, so the table does not check it.
  const { isSpecial, ...shown } = ratesToShow(rates);
  expect(shown).toEqual(expected);
});

test('models stand in their own order; unknown ones are left out', () => {
  render(<VehicleModelRidePlans vehicleModelRidePlans={[...models, rate(99, {}, 'EM100')]} />);
  // The prices go in as 18, 12 and 99 and come out as 12 and 18: sorted by the component, with the
  // unknown model gone.
  expect(screen.getAllByText(/元/).map(({ props }) => props.children)).toEqual([text(12), text(18)]);
});

test('rates that could not be read are no ordinary rates, and can be read again', async () => {
  const RATES = 'GET scooters-infos/get-possible-ride-plan/1';
  // Serves as both the basic and the possible plan, so the second answer holds nothing special.
  const basicRidePlan = { minMinute: 6, minPrice: 15, normalRate: 2 };
  const { answers } = await openScreen(<StationRidePlanInfo station={{ type: 'SCOOTER', id: 1 }} />, {
    answers: { [RATES]: refusal('FORBIDDEN') },
  });
  expect(screen.queryByText('一般費率')).toBeNull();
  // Written into the same object the fake service answers from, so the retry gets rates where the
  // first read was refused.
  answers[RATES] = { basicRidePlan, possibleRidePlan: { ridePlan: basicRidePlan } };
  await press('再試一次');
  expect(screen.getByText(text(15))).toBeOnTheScreen();
});

test.each([
  [{ coverResource: { link: 'a' }, coverResourceTwo: { link: '' }, coverResourceThree: { link: 'c' } }, ['a', 'c']],
  [{ coverResource: null }, []],
])('the pictures of %j', (station, covers) => expect(coversOf(station)).toEqual(covers));
