/*
 * Supplies gallery samples of the two fence displays, with made-up fences and routes instead of a
 * real ride.
 */
import { View } from 'react-native';
import type { Sample } from '@/components/gallery/sample';
import type { EnterAction } from '@/models/records/eFence';
import { SpecificEFenceSpecification } from '@/models/specificEFence';
import { CurrentSpecificEFenceInstruction } from './header/CurrentSpecificEFenceInstruction';
import { SpecificEFencesDescription } from './header/SpecificEFencesDescription';

/**
 * Only the action is filled in; the cast stands in for the other fields of an EnterAction.
 */
const eFence = (id: number, action: string) => ({
  id,
  properties: { priority: 1, enterActions: [{ action } as EnterAction] },
});
/**
 * The ids are what the routes below name as strings: '1' slows down, '2' cuts the throttle, '3'
 * brings back normal speed.
 */
const E_FENCES = [eFence(1, 'slowdown'), eFence(2, 'noThrottle'), eFence(3, 'toNormalSpeed')];

/** Where a machine was, and where it is now. */
const ROUTES = [['outside'], ['outside', '3'], ['1', '3'], ['1'], ['2']];

/** Parts of these screens in states that are hard to reach. */
export const dashboardSamples: Sample[] = [
  {
    name: 'SpecificEFencesDescription',
    group: 'dashboard',
    render: () => (
      <View style={{ alignItems: 'center' }}>
        <SpecificEFencesDescription
          specificEFenceTypes={['DISABLE_LOCK_E_FENCE', 'NO_THROTTLE_E_FENCE', 'SLOW_DOWN_E_FENCE']}
        />
      </View>
    ),
  },
  {
    name: 'CurrentSpecificEFenceInstruction',
    group: 'dashboard',
    // Each stop becomes a log of its own: ['1', '3'] turns into [{ types: ['1'] }, { types: ['3']
    // }], the earlier one first. The joined route serves as key, so no route may appear twice.
    render: () =>
      ROUTES.map((route) => (
        <CurrentSpecificEFenceInstruction
          key={route.join()}
          instruction={SpecificEFenceSpecification.getCurrentSpecificEFenceInstructionConfig(
            E_FENCES,
            route.map((type) => ({ types: [type] })),
          )}
        />
      )),
  },
];
