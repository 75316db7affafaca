import { BUTTON_ID } from '@/components/buttonId';
import { LabelValue, LabelValueBlock, ValueButton } from './LabelValue';

/** In place of a plan that could not be read: saying that there is none would sell the rider a second one. */
export function PlanReadingFailed({ onRetry }: { onRetry: () => void }) {
  return (
    <LabelValueBlock>
      <LabelValue label="無法讀取方案資訊">
        <ValueButton text="再試一次" id={BUTTON_ID.MAIN.RELOAD} onPress={onRetry} />
      </LabelValue>
    </LabelValueBlock>
  );
}
