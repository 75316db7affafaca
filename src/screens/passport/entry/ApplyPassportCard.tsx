/*
 * Draws one kind of campus pass as a card: logo, name, description and a tag for each way to
 * apply, with pictures and hands where the entry asks for them. It keeps no state and handles no
 * press: `ApplyPassportScreen` wraps it in a button and tells it through `isTouched` which colours
 * to take.
 */
import { Image, StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import leftPalm from '@/styles/images/ApplyPassport/left_hand_1.png';
import leftFingers from '@/styles/images/ApplyPassport/left_hand_2.png';
import rightHand from '@/styles/images/ApplyPassport/right_hand.png';
import logo from '@/styles/images/logo_simple_style1_green_3x.png';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';
import type { applyPassportTypeCards } from './applyPassportTypeCards';

/**
 * The two colours change places between the states, so the tags stand out from the card in both.
 */
const TOUCHED = { background: Colors.LIGHT_PRIMARY_1, tag: Colors.WHITE };
const RESTING = { background: Colors.WHITE, tag: Colors.LIGHT_PRIMARY_1 };

/**
 * Taken from the table itself, so the props follow when the entries of `applyPassportTypeCards`
 * change.
 */
type Props = { card: (typeof applyPassportTypeCards)[number]; isTouched: boolean };

/** One kind of pass, held by a hand at its edge. */
export function ApplyPassportCard({ card, isTouched }: Props) {
  // The methods serve as keys for their tags, so one card may not list the same method twice.
  const { background, tag } = isTouched ? TOUCHED : RESTING;
  // Order matters here, since later siblings are drawn over earlier ones. The left palm comes
  // before the card and the fingers after it, both at the same place, so the card seems to lie in
  // the grip. The right hand is a single image in front.
  return (
    <View style={styles.frame}>
      {card.showLeftHand && <Image source={leftPalm} style={[styles.hand, styles.left]} />}
      <View style={[styles.card, { backgroundColor: background }]}>
        {card.leftModelImage && <Image source={card.leftModelImage} resizeMode="contain" style={styles.model} />}
        <View style={styles.content}>
          <Image source={logo} resizeMode="contain" style={styles.logo} />
          <Text style={styles.name}>{card.name}</Text>
          <Text style={styles.desc}>{card.applyDesc}</Text>
          <View style={styles.tags}>
            {card.applyMethods.map((method) => (
              <View key={method} style={[styles.tag, { backgroundColor: tag }]}>
                <Text style={styles.method}>{method}</Text>
              </View>
            ))}
          </View>
        </View>
        {card.rightModelImage && <Image source={card.rightModelImage} resizeMode="contain" style={styles.model} />}
      </View>
      {card.showLeftHand && <Image source={leftFingers} style={[styles.hand, styles.left]} />}
      {card.showRightHand && <Image source={rightHand} style={[styles.hand, styles.right]} />}
    </View>
  );
}

/**
 * The hands are placed against the frame and reach 40 below it, which its `marginBottom` of 40
 * keeps free. Sideways they stick out by 28 of their 60, so 32 lies over the card. A change to one
 * of these numbers calls for a look at the others.
 */
const styles = StyleSheet.create({
  frame: { marginTop: 20, marginBottom: 40 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 16,
    borderRadius: 15,
    ...Shadows.CARD,
  },
  model: { width: 70, height: 115, marginHorizontal: 12 },
  content: { flex: 1, gap: 4, marginHorizontal: 12 },
  logo: { width: 74, height: 26 },
  name: { ...Typography.title2, color: Colors.PRIMARY_2, fontWeight: '700' },
  desc: { ...Typography.caption2, color: Colors.TEXT_BLACK },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginTop: 4 },
  tag: { borderRadius: 15, paddingHorizontal: 8, paddingVertical: 4 },
  method: { ...Typography.caption2, color: Colors.PRIMARY_2, fontWeight: '700' },
  hand: { position: 'absolute', bottom: -40, width: 60, height: 90 },
  left: { left: -28 },
  right: { right: -28 },
});
