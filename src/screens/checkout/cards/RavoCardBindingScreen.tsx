import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { type PageMessage, ServicePage } from '@/components/ServicePage';
import { Text } from '@/components/Text';
import { tellRider } from '@/components/tellRider';
import { AppConstants, PAYMENT_METHODS } from '@/constants/app';
import { ScreenNames } from '@/constants/screenNames';
import { useUserProfile } from '@/hooks/queries/userQueryHooks';
import { useAskingOn } from '@/hooks/useAskingOn';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { showAlert } from '@/platform/alert';
import { openAddress } from '@/platform/links';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { mayPageOpen, webPageAddress } from '@/utils/webHost';
import { useUpdatePaymentMethod } from '../payment/useUpdatePaymentMethod';
import { DetectNewCardBound } from './DetectNewCardBound';
import { noteBinding } from './useNewCard';

/** What the bank's answer brings along; "0" is a success. */
type BankAnswer = { rec_trade_id?: string; status?: string };

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    RAVO_CARD_BINDING_SCREEN: BankAnswer;
    RAVO_CARD_EDITING_SCREEN: BankAnswer;
  }
}

const SUCCESS = '0';

const tellOfFailure = () => showAlert({ title: '綁卡錯誤', message: '請檢查發卡銀行或卡片狀態' });

/** Holds the rider's token: it may appear in no log, report or event. */
function pageSource() {
  const { auth, email, mobileNumber } = useUserStore.getState().user;
  const query = { accessToken: auth.accessToken, email, phoneNumber: mobileNumber ?? '' };
  return { uri: webPageAddress('cardBinding', query), headers: { Authorization: auth.accessToken } };
}

function CardPage({ onMessage }: { onMessage: (message: PageMessage) => void }) {
  // Once: another address would load the page anew, and what the rider has typed would be gone.
  const [source] = useState(pageSource);
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading');
  useLoadingWhile(state === 'loading');

  /** An answer after the first is part of the binding: the rider goes on from there. */
  const end = (result: 'loaded' | 'failed') => () => setState((now) => (now === 'loading' ? result : now));

  if (state === 'failed') return <LoadFailed what="綁卡頁面" onRetry={() => setState('loading')} />;
  return (
    <ServicePage
      source={source}
      style={styles.page}
      onLoad={end('loaded')}
      onError={() => setState('failed')}
      onHttpError={end('failed')}
      onMessage={onMessage}
    />
  );
}

/** Binds a card on the service's own page. During the registration and from the pay setting it leads on elsewhere. */
export function RavoCardBindingScreen({
  route: { name, params = {} },
}: ScreenProps<'RAVO_CARD_BINDING_SCREEN' | 'RAVO_CARD_EDITING_SCREEN'>) {
  const { rec_trade_id: tradeId, status } = params;
  const { replace } = useAppNavigation();
  const isKnown = useUserStore(({ user }) => Boolean(user.id && user.auth.accessToken));
  const profile = useUserProfile(useUserStore(({ user }) => user.auth.accountId));
  const { updatePaymentMethod, isLoading: isSavingMethod } = useUpdatePaymentMethod();
  const [isNoted, setIsNoted] = useState(false);
  useLoadingWhile(profile.isFetching || isSavingMethod);

  const note = () => noteBinding().then(() => setIsNoted(true));
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each rider
  useEffect(() => {
    if (isKnown) note().catch(() => {});
  }, [isKnown]);
  // The rider takes a while to type a card in.
  useAskingOn(isKnown && !isNoted, note);

  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  useEffect(() => {
    if (tradeId && status !== SUCCESS) tellOfFailure();
  }, [tradeId, status]);

  const finish = async (isNew: boolean) => {
    if (isNew) await updatePaymentMethod(PAYMENT_METHODS.CREDIT_CARD);
    // The link back from the bank may have opened the page anew, which goes on by itself.
    if (!isShown.current) return;
    replace(
      name === ScreenNames.RAVO_CARD_BINDING_SCREEN
        ? ScreenNames.DETECT_DEVICE_BIND_SCREEN
        : ScreenNames.PAY_SETTING_SCREEN,
    );
  };

  const listen = ({ messageType, data }: PageMessage) => {
    if (messageType === AppConstants.BIND_CARD_RESULT_FAILED) tellOfFailure();
    if (messageType === AppConstants.REDIRECT_TO_3D_VERIFY && mayPageOpen(data)) openAddress(data).catch(tellRider);
  };

  return (
    <DetectNewCardBound onCardBindingSuccess={finish} isReported={!!tradeId && status === SUCCESS}>
      <View style={styles.screen}>
        <Text role="heading" style={styles.title}>
          綁定信用卡
        </Text>
        <Text style={styles.text}>請新增付款方式</Text>
        {isKnown ? (
          <CardPage onMessage={listen} />
        ) : (
          profile.isError && <LoadFailed onRetry={() => void profile.refetch()} />
        )}
      </View>
    </DetectNewCardBound>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.WHITE },
  title: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center', marginTop: 8 },
  text: { ...Typography.text, color: Colors.TEXT_GRAY_1, textAlign: 'center', marginTop: 4, marginBottom: 12 },
  page: { flex: 1 },
});
