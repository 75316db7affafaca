/*
 * Draws the row at the top of the menu from a user and a ready-made pass name. It holds no state
 * and handles no press; the button around it does that.
 */
import { Image, StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { User } from '@/models/user';
import { Colors } from '@/styles/colors';
import avatar from '@/styles/images/default_avatar_image.png';
import coin from '@/styles/images/icon_30px_coin_3x.png';
import arrow from '@/styles/images/icon_arrow_right_green.png';
import { Typography } from '@/styles/typography';

/**
 * Stands in for a user who isn't signed in, so that `showName` comes from a model without any
 * data. One shared instance is enough, as it is only read.
 */
const NOBODY = new User({});

/** Who is signed in, with campus pass and coins. */
export function UserInfo({ user, passportShortName }: { user: User; passportShortName: string }) {
  // The name depends on `isLogin`, but the points are read from the given user in either case;
  // missing points show as 0.
  return (
    <View style={styles.row}>
      <View style={styles.frame}>
        <Image source={avatar} style={styles.avatar} />
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {(user.isLogin ? user : NOBODY).showName}
        </Text>
        <View style={styles.facts}>
          <Text style={styles.passport}>{passportShortName}</Text>
          <Image source={coin} style={styles.coin} />
          <Text style={styles.points}>{user.points || 0}</Text>
        </View>
      </View>
      <Image source={arrow} style={styles.arrow} />
    </View>
  );
}

/**
 * The frame is a circle, its radius being half its width. Its 3-point border leaves 44 of the 50
 * points inside, so the avatar of 40 has 2 points of air on each side.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  frame: {
    width: 50,
    height: 50,
    borderRadius: 25,
    borderWidth: 3,
    borderColor: Colors.PRIMARY_1,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  avatar: { width: 40, height: 40 },
  texts: { flex: 1, gap: 4 },
  name: { ...Typography.text, color: Colors.PRIMARY_2, fontWeight: '700' },
  facts: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  passport: {
    ...Typography.caption2,
    paddingHorizontal: 10,
    borderRadius: 9,
    overflow: 'hidden',
    backgroundColor: Colors.PRIMARY_1,
    color: Colors.PRIMARY_2,
    fontWeight: '500',
  },
  coin: { width: 18, height: 18 },
  points: { ...Typography.caption1, color: Colors.TEXT_BLACK },
  arrow: { width: 24, height: 24 },
});
