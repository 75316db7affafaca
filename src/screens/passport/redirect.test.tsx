/*
 * Checks where riders are led after they apply for a passport or skip it. The way back depends on
 * two stores that remember where they came from, so each case sets both, presses one answer and
 * compares the recorded moves. It then looks at what is left of the jobs mark.
 */
import { Pressable, Text } from 'react-native';
import { ScreenNames as S } from '@/constants/screenNames';
import { isEnterAfterJobsScreenInitState, useEnterFromJobsScreenStore } from '@/stores/useEnterFromJobsScreenStore';
import { useFirstRentalProcessStore } from '@/stores/useFirstRentalProcessStore';
import { openScreen, press } from '@/testing/openScreen';
import { useApplyPassportRedirectHandler } from './useApplyPassportRedirectHandler';

/**
 * A hook needs a component to run in; this one gives each of its two handlers a button.
 */
function Ways() {
  const { handleApplyPassportSuccess, handleIgnore } = useApplyPassportRedirectHandler();
  return (
    <>
      <Pressable role="button" onPress={handleApplyPassportSuccess}>
        <Text>applied</Text>
      </Pressable>
      <Pressable role="button" onPress={() => handleIgnore()}>
        <Text>skipped</Text>
      </Pressable>
    </>
  );
}

const fromJobs = { isEnterFromJobsScreen: true, filterJobType: 'popular' };

// In the first row both marks are set, and the first ride wins. Coming from the jobs, an applicant
// gets the earlier filter back, while one who skips gets the plain list.
test.each([
  [
    'the first ride, by way of the jobs',
    true,
    fromJobs,
    'applied',
    [S.SCOOTER_RENTAL_COMBO_MISSION_INSTRUCTIONS_SCREEN],
  ],
  ['the jobs', false, fromJobs, 'applied', [S.JOBS_SCREEN, { defaultFilterJobType: 'popular' }]],
  ['the jobs', false, fromJobs, 'skipped', [S.JOBS_SCREEN]],
  ['elsewhere', false, isEnterAfterJobsScreenInitState, 'applied', [S.MEMBER_SETTING_SCREEN]],
  ['elsewhere', false, isEnterAfterJobsScreenInitState, 'skipped', [S.MEMBER_SETTING_SCREEN]],
])(
  'who came from %s (%s, %j) and has %s is led back',
  async (_, isEnterAfterFirstRentalProcess, jobs, answer, move) => {
    // Both stores outlive a test, so each row sets them afresh before the screen opens.
    useFirstRentalProcessStore.setState({ isEnterAfterFirstRentalProcess });
    useEnterFromJobsScreenStore.setState(jobs);
    const { moves } = await openScreen(<Ways />);
    await press(answer);
    // The whole list is compared, so a second move would fail too.
    expect(moves).toEqual([move]);
    // The mark is used up only where it has led.
    const left = isEnterAfterFirstRentalProcess ? jobs : isEnterAfterJobsScreenInitState;
    expect(useEnterFromJobsScreenStore.getState()).toMatchObject(left);
  },
);
