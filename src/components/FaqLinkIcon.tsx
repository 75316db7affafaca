import { Image } from 'react-native';
import { FAQ_LINK } from '@/constants/app';
import { openAddress } from '@/platform/links';
import icon from '@/styles/images/questionIconGreen.png';
import { BUTTON_ID } from './buttonId';
import { TrackedButton } from './TrackedButton';
import { tellRider } from './tellRider';

/** The kinds of help-centre page that a header leads to. */
export const faqLinkTypes = { RIDE: 'RIDE', CONTRACT: 'CONTRACT', MEMBER: 'MEMBER', ACTIVATE: 'ACTIVATE' } as const;
export type FaqLinkType = keyof typeof faqLinkTypes;

const ADDRESSES: Record<FaqLinkType, string> = {
  RIDE: FAQ_LINK.PAY,
  CONTRACT: FAQ_LINK.CONTRACT,
  MEMBER: FAQ_LINK.MEMBER,
  ACTIVATE: FAQ_LINK.ACTIVATE,
};

/** At the right of a header: the help centre's page about this screen, opened outside the app. */
export function FaqLinkIcon({ type }: { type: FaqLinkType }) {
  const address = ADDRESSES[type];
  if (!address) throw new Error(`FaqLinkIcon should give ${type}`);
  return (
    <TrackedButton
      id={BUTTON_ID.MAIN.OPEN(address)}
      accessibilityLabel="常見問題"
      style={{ padding: 10 }}
      onPress={() => openAddress(address).catch(tellRider)}
    >
      <Image source={icon} style={{ width: 24, height: 24 }} />
    </TrackedButton>
  );
}
