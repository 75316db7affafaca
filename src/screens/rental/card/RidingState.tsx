/*
 * Shows a running ride with its clock and two buttons that fit its state. A table picks the
 * buttons, and handlers shared by all states do the work. Parking and returning first find out
 * whether this is the rider's first ride, and lead to a tutorial instead if it is. Two reminders
 * go along: one to start, set while the ride waits for its start, and one to return, set when the
 * rider starts.
 */
import { useEffect, useState } from 'react';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingModalEvent } from '@/components/loading/useLoadingModalEvent';
import { ScreenNames } from '@/constants/screenNames';
import { useIsUserFirstTimeRiding } from '@/hooks/queries/userQueryHooks';
import type { Machine } from '@/models/machine';
import { instantOf } from '@/models/period';
import { NavigationService } from '@/navigation/NavigationService';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useTrackUserLogAndCustomEvent } from '@/services/useTrackUserLogAndCustomEvent';
import type { DateInput } from '@/utils/date';
import { wait } from '@/utils/wait';
import { useNotification } from '../reminders/useNotification';
import { handleCounter, type RentingStateType } from './rentingState';
import { type CardButton, StatePopupContainer } from './StatePopupContainer';

type RidingStateType = Exclude<RentingStateType, 'RESERVATION'>;
type Action = 'RETURN' | 'TURN_ON' | 'TURN_OFF';

/**
 * The texts and handlers are not here: left and right only name an action, looked up in the
 * buttons of the component.
 */
type Row = {
  isLocked?: boolean;
  left: Action;
  right: Action;
  turnOnText?: string;
  /** What the rider needs no longer be reminded of once the machine is given back. */
  endedByReturn: 'FORGET_START' | 'FORGET_RETURN';
};

const RIDING: Row = { left: 'TURN_OFF', right: 'RETURN', endedByReturn: 'FORGET_RETURN' };
const PARKED: Row = { left: 'RETURN', right: 'TURN_ON', endedByReturn: 'FORGET_RETURN' };

/**
 * What follows the spread overrides it, so START ends its own reminder instead of the one to
 * return. The Record type demands a row for each riding state.
 */
const ROWS: Record<RidingStateType, Row> = {
  START: { ...PARKED, turnOnText: '啟動車子', endedByReturn: 'FORGET_START' },
  START_ONCE_TIME: RIDING,
  TAKE_OVER: RIDING,
  TURN_OFF: { ...PARKED, turnOnText: '開機', isLocked: true },
};

/** Time for a slow line: a ride history that stays silent keeps nobody from parking. */
const LOOK_FOR_RIDES_MS = 4000;

type Props = {
  state: RidingStateType;
  /** Milliseconds; 0 before the first tick. */
  now: number;
  vehicle: Machine;
  startedRentedAt: DateInput;
  onReturn: () => void;
  onTurnOn: () => void;
  onTurnOff: () => void;
};

/** The card of a ride. Clock and reminder belong to the state: another state needs another instance, by its key. */
export function RidingState(props: Props) {
  const { state, now, vehicle, onReturn, onTurnOn, onTurnOff } = props;
  // Read once, on mount: a later change of the prop doesn't move the clock. The parent's key, made
  // of state and ride id, brings a new instance and a new start.
  const [startedAt] = useState(() => instantOf(props.startedRentedAt));
  const firstRide = useIsUserFirstTimeRiding();
  const { push } = useAppNavigation();
  const { setLoadingState } = useLoadingModalEvent().events;
  const recordPress = useTrackUserLogAndCustomEvent('Press');
  const forgetStart = useNotification('FORGET_START');
  const forgetReturn = useNotification('FORGET_RETURN');
  const row = ROWS[state];
  const isStart = state === 'START';

  const { setup, cancel } = forgetStart;
  // Only START sets this reminder, and leaving that state unmounts the card and so cancels it.
  useEffect(() => {
    if (!isStart) return;
    setup();
    return cancel;
  }, [isStart, setup, cancel]);

  /** On the first ride, parking and returning are explained before they are done. */
  const isFirstRide = async () => {
    if (firstRide.isKnown) return firstRide.data;
    setLoadingState(true);
    // A failed read counts as not the first ride, so the loading state is lifted again. The race
    // doesn't stop the slower read; its answer is just not used here.
    const answer = await Promise.race([useIsUserFirstTimeRiding.fetch().catch(() => false), wait(LOOK_FOR_RIDES_MS)]);
    setLoadingState(false);
    return answer;
  };
  const giveBack = async () => {
    if (await isFirstRide()) {
      push(ScreenNames.NOVICE_TUTORIAL_RETURN_SCOOTER_REMINDER_SCREEN);
      return;
    }
    // The reminder ends before the parent is told; the parent then asks the rider to confirm.
    (row.endedByReturn === 'FORGET_START' ? forgetStart : forgetReturn).cancel();
    onReturn();
  };
  const turnOn = () => {
    if (isStart) {
      // Set in the START instance but cancelled by a later one, in giveBack. That is why no effect
      // here cleans it up.
      forgetReturn.setup();
      forgetStart.cancel();
      // Doesn't wait for the ride history: while that is unknown, the press goes unrecorded and
      // the machine still turns on.
      if (firstRide.data) {
        const buttonId = `${NavigationService.getCurrentRouteName()}_${BUTTON_ID.MAIN.CONFIRM}`;
        recordPress({ buttonId, payload: { isOnboard: true } });
      }
    }
    onTurnOn();
  };
  const turnOff = async () => {
    if (await isFirstRide()) push(ScreenNames.NOVICE_TUTORIAL_TEMP_PARK_REMINDER_SCREEN);
    else onTurnOff();
  };

  // All three are built on each render, though a row shows two. The empty text is never seen,
  // since both rows with TURN_ON bring their own.
  const buttons: Record<Action, CardButton> = {
    RETURN: { type: 'RETURN', text: '還車', onPress: giveBack },
    TURN_ON: { type: 'TURN_ON', text: row.turnOnText ?? '', onPress: turnOn },
    TURN_OFF: { type: 'TURN_OFF', text: vehicle.type === 'SCOOTER' ? '臨停' : '熄火臨停', onPress: turnOff },
  };

  return (
    <StatePopupContainer
      // All riding states are recorded under this one.
      stateType="TAKE_OVER"
      vehicle={vehicle}
      time={handleCounter(now, startedAt)}
      isLocked={row.isLocked}
      left={buttons[row.left]}
      right={buttons[row.right]}
    />
  );
}
