/*
 * Offers samples of reward parts for a gallery, with fixed props in place of a mission's real
 * state. Their render functions build the elements only when called.
 */
import type { Sample } from '@/components/gallery/sample';
import { ComboScene } from './missions/ComboScene';
import { COMBO_HINT_STATUSES } from './missions/comboStatus';
import { MissionProgressBar } from './missions/MissionProgressBar';

/** Parts of these screens in states that are hard to reach. */
export const rewardsSamples: Sample[] = [
  {
    name: 'ComboScene',
    group: 'rewards',
    render: () => (
      <>
        <ComboScene egg="SUPER" hint={COMBO_HINT_STATUSES.HIGHEST} />
        <ComboScene egg="BROKEN" hint={COMBO_HINT_STATUSES.EMPTY} />
      </>
    ),
  },
  {
    name: 'MissionProgressBar',
    group: 'rewards',
    // Covers an untouched bar, one under way and one whose progress of 1.5 overshoots 1 while
    // isAchieved is still false.
    render: () =>
      [0, 0.4, 1.5].map((progress) => (
        <MissionProgressBar
          key={progress}
          isAchieved={false}
          isClaimed={false}
          missionProgress={progress}
          leftDays={3}
        />
      )),
  },
];
