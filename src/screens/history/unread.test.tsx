/*
 * Checks that a failed read is never shown as an empty history. Each row of `READS` opens a screen
 * with one call failing and the others answered by empty lists, expects the failure text with its
 * retry instead of the empty text, then mends the call and retries. Both kinds of failure run
 * through every row, which makes fourteen cases.
 */
import { screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { ScreenNames as S } from '@/constants/screenNames';
import { refusal } from '@/testing/fakeService';
import { openScreen, press } from '@/testing/openScreen';
import { pass } from '@/testing/time';
import { RavoCoinRecordScreen } from './coins/RavoCoinRecordScreen';
import { HistoryRecordScreen } from './HistoryRecordScreen';
import { ContractBillListScreen } from './plans/ContractBillListScreen';
import { RidePlanMinutesRecordListScreen } from './plans/RidePlanMinutesRecordListScreen';

jest.mock('@gorhom/bottom-sheet', () => require('@/testing/sheetStandIn'));

const RIDES = 'GET rental-logs/get-rental-logs-by-account';
const FINES = 'GET account-penalty/self';
const CONTRACTS = 'GET user-contracts/self';
const COINS = 'GET transaction-logs/get-transaction-logs-by-account';

const minutes = {
  name: S.RIDE_PLAN_MINUTES_RECORD_LIST_SCREEN,
  params: { userContractId: 5, userRidePlanId: 6 },
};

/** Failed reads are repeated before they count as failed, and rides wait for their stations. */
async function settled() {
  // The passes run one after the other, so a read begun during one can still end in the next.
  for (const _ of [1, 2, 3]) await pass(5000);
}

const READS: [string, ReactElement, read: string, empty: string][] = [
  ['rides', <HistoryRecordScreen key="" />, RIDES, '你還沒有任何騎乘紀錄'],
  ['rides and fines', <HistoryRecordScreen key="" />, FINES, '你還沒有任何騎乘紀錄'],
  ['bills', <ContractBillListScreen key="" />, CONTRACTS, '尚無資訊'],
  ['bills of rides', <ContractBillListScreen key="" />, RIDES, '尚無資訊'],
  ['minutes', <RidePlanMinutesRecordListScreen key="" route={minutes} />, CONTRACTS, '尚無資訊'],
  ['used minutes', <RidePlanMinutesRecordListScreen key="" route={minutes} />, RIDES, '尚無資訊'],
  ['coins', <RavoCoinRecordScreen key="" />, COINS, '你還沒有任何咘幣紀錄'],
];

describe.each([
  ['a failure', refusal('BROKEN', 500)],
  ['a refusal that comes as a success', { error: 'BROKEN' }],
])('after %s', (_failure, failure) => {
  test.each(READS)('nobody is told that there are no %s', async (_, element, read, empty) => {
    // The failure is spread in after this map and wins over the empty list under the same key, so
    // a single call fails in each case.
    const none = Object.fromEntries(
      [RIDES, FINES, CONTRACTS, COINS, 'GET contracts', 'GET ride-plans'].map((call) => [call, []]),
    );
    const { answers } = await openScreen(element, { answers: { ...none, [read]: failure } });
    await settled();
    expect(screen.queryByText(empty)).toBeNull();
    expect(screen.getByText(/^無法讀取/)).toBeOnTheScreen();
    // `answers` is changed in place, so the retry meets an empty list. Only a read that succeeded
    // may bring up the empty text.
    answers[read] = [];
    await press('再試一次');
    await settled();
    expect(screen.getByText(empty)).toBeOnTheScreen();
  });
});
