/*
 * Lays out the member's settings as sections of rows and leads to the pages where they are
 * changed. Names, number and address come from useMember, while the riding permissions are fixed
 * texts. Rows that open a page get their arrow, button id and press action from one helper. The
 * back action and the logout are handled here too, the latter with the loading modal shown for as
 * long as it runs.
 */
import { Image, StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { SettingsPage, useSettingsHeader } from '@/components/SettingsPage';
import { SettingsRow } from '@/components/SettingsRow';
import { SettingsSection } from '@/components/SettingsSection';
import { ScreenNames as S } from '@/constants/screenNames';
import { useLogout } from '@/hooks/queries/userQueryHooks';
import type { PlainScreenName } from '@/navigation/screenParams';
import { animationForFade, slideAnimationFromLeft } from '@/navigation/transitions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useMember } from '@/screens/account/useMember';
import { AccountPassportApplyInfo } from '@/screens/passport/AccountPassportApplyInfo';
import sparkles from '@/styles/images/icon_sparkles.png';
import { AutoReturnRow } from './AutoReturnRow';

const MOTORBIKE_TIP = '電動機車僅在特定場域提供，非所有站點皆可租借。';
/**
 * The hour is only text: nothing on this screen sets or measures it.
 */
const AUTO_RETURN_TIP = '若車機在站點上並且在非臨停狀態持續一小時，則會自動幫您還車。此功能為 Beta 測試版。';

/** Drawn, since not every browser has the sign in its fonts. */
const Sparkles = () => <Image source={sparkles} accessibilityLabel="✨" style={styles.sparkles} />;

export function MemberSettingScreen() {
  const { navigate, push, setOptions } = useAppNavigation();
  const user = useMember();
  // Logging out is written as a query, so refetch starts it and isFetching tells that it is under
  // way.
  const { refetch: logout, isFetching: isSigningOut } = useLogout();
  useLoadingWhile(isSigningOut);
  // Not back through the history: the pages that change something lead here too.
  const goBack = () => push(S.DASHBOARD_SCREEN, {}, { animation: slideAnimationFromLeft });
  useSettingsHeader({ title: '個人檔案', goBack });

  // The shared props of a row that leads to another page. They are spread into the row, so a prop
  // written after the spread replaces the one from here. Without "as const" the arrow would have
  // the type string instead of 'right'.
  const opening = (screen: PlainScreenName) => ({
    arrow: 'right' as const,
    id: BUTTON_ID.MAIN.GO_TO(screen),
    onPress: () => navigate(screen),
  });
  const handleOnLogout = () => {
    // Set before the logout starts, so that the fade is already in place if the logout leads away
    // from this page.
    setOptions(animationForFade);
    logout();
  };

  // In the E-mail row the order of props counts: its own onPress follows the spread and so wins,
  // which is how the page gets isUpdateEmail: true. Before the spread it would be replaced by the
  // plain navigation. The zero-width space offers a line break without being seen, so a long
  // address may wrap just before the "@".
  return (
    <SettingsPage>
      <AccountPassportApplyInfo username={user.showName} />
      <SettingsSection title="個人資訊">
        <SettingsRow label="名稱" value={user.showName} {...opening(S.USERNAME_UPDATE_SCREEN)} />
        <SettingsRow
          label="手機"
          value={user.mobileNumber}
          isVerified={user.mobileNumberVerified}
          {...opening(S.PHONE_NUMBER_UPDATE_SCREEN)}
        />
        <SettingsRow
          label="E-mail"
          // A long one is broken before its host.
          value={user.email.replace('@', '\u200b@')}
          valueLines={0}
          isVerified={user.emailVerified}
          {...opening(S.EMAIL_VERIFY_SCREEN)}
          onPress={() => navigate(S.EMAIL_VERIFY_SCREEN, { isUpdateEmail: true })}
        />
      </SettingsSection>
      <SettingsSection title="騎乘資格" tip={MOTORBIKE_TIP}>
        <SettingsRow label="電動滑板車" value="符合資格" isVerified />
        <SettingsRow label="電動機車" value="即將推出" control={<Sparkles />} />
      </SettingsSection>
      <SettingsSection title="租借設定" tip={AUTO_RETURN_TIP}>
        <AutoReturnRow label="超時自動還車" />
      </SettingsSection>
      <SettingsSection>
        <SettingsRow label="帳號設定" {...opening(S.ACCOUNT_SETTING_SCREEN)} />
        <SettingsRow label="關於" {...opening(S.ABOUT_SCREEN)} />
        <SettingsRow label="登出" isDanger id={BUTTON_ID.MAIN.LOGOUT} onPress={handleOnLogout} />
      </SettingsSection>
    </SettingsPage>
  );
}

const styles = StyleSheet.create({ sparkles: { width: 16, height: 16 } });
