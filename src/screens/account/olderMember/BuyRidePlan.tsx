/*
 * Draws a dashed box with a picture, a line of text and an underlined link to the list of plans.
 * The caller supplies both texts.
 */
import { ImageBackground, StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import picture from '@/styles/images/MemberInfo/has_no_ride_plan.png';
import { Typography } from '@/styles/typography';

/**
 * The type goes into the button's id, to tell a purchase from a change; both lead to the same
 * screen. Texts left out become empty, but the button is still rendered.
 */
type Props = { type: 'purchase' | 'change'; title?: string; linkText?: string };

/** Stands where a plan could be, and leads to the catalogue. */
export function BuyRidePlan({ type, title = '', linkText = '' }: Props) {
  const { push } = useAppNavigation();
  return (
    <ImageBackground source={picture} style={styles.box} imageStyle={styles.picture}>
      <Text style={styles.title}>{title}</Text>
      <TrackedButton
        id={BUTTON_ID.MAIN.GO_TO(`${ScreenNames.PLAN_LIST_SCREEN}_${type}`)}
        hitSlop={12}
        onPress={() => push(ScreenNames.PLAN_LIST_SCREEN)}
      >
        <Text style={styles.link}>{linkText}</Text>
      </TrackedButton>
    </ImageBackground>
  );
}

/**
 * The radius of 12 is given twice because ImageBackground styles its box and its image separately;
 * without the second one the picture's corners would stick out past the rounded border.
 */
const styles = StyleSheet.create({
  box: {
    width: '100%',
    height: 174,
    alignItems: 'flex-start',
    justifyContent: 'center',
    gap: 10,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: Colors.DARK_GREEN,
    borderRadius: 12,
  },
  picture: { borderRadius: 12 },
  title: { ...Typography.text, color: Colors.PRIMARY_2, maxWidth: '58%' },
  link: { ...Typography.text, color: Colors.DARK_GREEN, fontWeight: '700', textDecorationLine: 'underline' },
});
