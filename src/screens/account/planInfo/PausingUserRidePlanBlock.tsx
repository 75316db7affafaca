import { LabelValue, LabelValueBlock } from '../LabelValue';

export function PausingUserRidePlanBlock() {
  return (
    <LabelValueBlock title="本期方案">
      <LabelValue label="目前方案" value="已暫停" />
    </LabelValueBlock>
  );
}
