/*
 * Runs the filter screen against the real store. The tests cover that edits stay on the screen
 * until the search, that a school's list is not carried over, and that the limit on kinds of work
 * locks and unlocks options.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { JobFilter } from '@/models/jobFilter';
import { useJobFilterStore } from '@/stores/useJobFilterStore';
import { openScreen, press } from '@/testing/openScreen';
import { JobFilterScreen } from './JobFilterScreen';

const currentFilter = () => useJobFilterStore.getState().jobFilter;

test('only the search hands over what the rider has chosen', async () => {
  useJobFilterStore.getState().setJobFilter(new JobFilter('助理'));
  // Kept as text, because an edit in place would also change a held reference and the comparison
  // would pass regardless.
  const before = JSON.stringify(currentFilter());
  const { moves } = await openScreen(<JobFilterScreen />);
  fireEvent.changeText(screen.getByDisplayValue('助理'), '店 員');
  await press('5 公里');
  await press('餐飲');
  expect(JSON.stringify(currentFilter())).toBe(before);
  await press('搜尋');
  // The distance comes last although it was pressed before 餐飲.
  expect(currentFilter().filteredConditionsString).toBe('店 員、餐飲、距離 5 公里');
  expect(moves).toEqual([['JOBS_SCREEN']]);
});

test("a school's list is left for the default filter", async () => {
  useJobFilterStore.getState().setJobFilter(new JobFilter('', [{ conditionKey: 'around', optionKeys: 1 }], 'lake'));
  await openScreen(<JobFilterScreen />);
  await press('搜尋');
  expect(currentFilter()).toEqual(new JobFilter());
});

test('at the limit no further kind of work can be chosen until one is taken back', async () => {
  await openScreen(<JobFilterScreen />);
  // Ten choices fill this limit. 日班 is counted elsewhere and stays enabled.
  const ten = ['行政總務', '門市營業', '客服', '餐飲', '操作/技術', '教育輔導', '運輸物流', '行銷', '文字編譯', '研發'];
  for (const kind of ten) await press(kind);
  expect(screen.getByText('工作類型已達上限 10/10')).toBeOnTheScreen();
  expect(screen.getByRole('checkbox', { name: '財會/金融' })).toBeDisabled();
  expect(screen.getByRole('checkbox', { name: '日班' })).toBeEnabled();
  // A second press takes the choice back, so 10 becomes 9.
  await press('研發');
  expect(screen.getByText('工作類型已選擇 9/10')).toBeOnTheScreen();
  expect(screen.getByRole('checkbox', { name: '財會/金融' })).toBeEnabled();
});
