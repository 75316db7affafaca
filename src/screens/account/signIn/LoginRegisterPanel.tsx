import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { EvenText } from '@/components/EvenText';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useBundleVersion, useCheckBundleVersion, useCurrentAppVersion } from '@/hooks/queries/userQueryHooks';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';

/** What the window is wider than the buttons and texts of the register screen. */
export const REGISTER_MARGIN = 40;

type SentenceProps = { id: string; onPress: () => void; text: string; link: string };

/** The whole sentence takes the press: a link in a line is too low for a finger. */
const Sentence = ({ text, link, ...button }: SentenceProps) => (
  <TrackedButton render={EvenText} accessibilityRole="link" style={[styles.text, styles.sentence]} {...button}>
    {text}
    <Text style={styles.link}>{link}</Text>
  </TrackedButton>
);

function VersionLine() {
  const installed = useCurrentAppVersion().data ?? '';
  const running = useBundleVersion().data?.label ?? '';
  const offered = useCheckBundleVersion(true).data;
  const news = offered ? `偵測到新補丁版本 ${offered.label ?? ''}` : '';
  return <Text style={[styles.text, styles.version]}>{`當前 App 版本： ${installed} ${running} ${news}`}</Text>;
}

/** What riders agree to by registering, and the version that customer service asks for. */
export function LoginRegisterPanel() {
  const { navigate } = useAppNavigation();
  const width = useWindowDimensions().width - REGISTER_MARGIN;
  return (
    <View style={{ width }}>
      <Sentence
        id={BUTTON_ID.MAIN.TERMS}
        text="新用戶：若你要進行註冊流程，則代表你確認同意"
        link="服務條款，"
        onPress={() => navigate(ScreenNames.TERMS_SCREEN)}
      />
      <Sentence
        id={BUTTON_ID.MAIN.PRIVACY}
        text="並確認已閱讀Zentrix的"
        link="隱私聲明"
        onPress={() => navigate(ScreenNames.PRIVACY_SCREEN)}
      />
      <VersionLine />
    </View>
  );
}

const styles = StyleSheet.create({
  text: { fontSize: 12, lineHeight: 22, color: Colors.TEXT_GRAY_1, textAlign: 'center' },
  sentence: { paddingVertical: 5 },
  link: {
    color: Colors.PRIMARY_2,
    fontWeight: '700',
    textDecorationLine: 'underline',
    // Browsers would break it in the middle.
    ...({ whiteSpace: 'nowrap' } as object),
  },
  version: { marginTop: 2 },
});
