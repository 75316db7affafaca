/*
 * Runs through the teaching slides by pressing their buttons and checks that each way out makes
 * exactly one move, to the expected screen. Rows differ in the slides, in the screen handed over
 * and in how far the rider reads before leaving.
 */
import { openScreen, press } from '@/testing/openScreen';
import {
  TeachingAfterRegisteredScreenContainer as App,
  TeachingForFirstTimeRentScooterScreenContainer as Scooter,
  TeachingForFirstTimeRentVehicleScreenContainer as Vehicle,
} from './TeachingScreens';

const scooter = (fromScreen?: string | null) => (
  <Scooter route={{ name: 'TEACHING_FOR_FIRST_TIME_RENT_SCOOTER', params: { fromScreen } }} />
);
const vehicle = (fromScreen?: string | null) => (
  <Vehicle route={{ name: 'TEACHING_FOR_FIRST_TIME_RENT_VEHICLE', params: { fromScreen } }} />
);

// The numbers of presses match the slides: four for the app, seven for the scooter, eight for the
// e-motorbike. A slide more or less changes them.
test.each([
  ['the app', <App key="1" />, [], 'DASHBOARD_SCREEN'],
  ['the app, to the end', <App key="1" />, ['下一步', '下一步', '下一步', '開始騎乘'], 'DASHBOARD_SCREEN'],
  ['a scooter', scooter('SCAN_QR_CODE'), ['下一步'], 'SCAN_QR_CODE'],
  ['a scooter, to the end', scooter('SCAN_QR_CODE'), Array(7).fill('下一步'), 'SCAN_QR_CODE'],
  ['an e-motorbike, to the end', vehicle(null), Array(8).fill('下一步'), 'DASHBOARD_SCREEN'],
  // Nothing lies behind it here: then it is the map.
  ['an e-motorbike, opened by a link', vehicle(), ['下一步', '下一步'], 'DASHBOARD_SCREEN'],
  ['a scooter, with a name that is no screen', scooter('NO_SUCH_SCREEN'), ['下一步'], 'DASHBOARD_SCREEN'],
])('%s', async (_, screen, presses: string[], target) => {
  const { moves } = await openScreen(screen);
  for (const name of presses) {
    // Checked before each press, so a slide that leaves too early fails here.
    expect(moves).toEqual([]);
    await press(name);
  }
  // Rows that stop before the last slide haven't moved yet and leave by the skip button.
  if (moves.length === 0) await press('略過');
  expect(moves).toEqual([[target]]);
});
