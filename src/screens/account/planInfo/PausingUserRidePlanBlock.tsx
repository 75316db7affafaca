/*
 * Shows a fixed card saying that the current plan is paused.
 */
import { Card } from '@/components/Card';
import { LabelValue } from '@/components/LabelValue';

export function PausingUserRidePlanBlock() {
  return (
    <Card title="本期方案">
      <LabelValue label="目前方案" value="已暫停" />
    </Card>
  );
}
