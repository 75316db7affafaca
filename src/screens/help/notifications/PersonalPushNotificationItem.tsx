/*
 * Draws one personal notification as a row: a picture chosen by its tag, then title, subtitle and,
 * if there is one, the date. It only displays; the list around it handles the press.
 */
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { PersonalPushNotification } from '@/models/personalPushNotification';
import { Colors } from '@/styles/colors';
import admissionPassport from '@/styles/images/Notification/admission_passport_expiry_information.png';
import applyRentQualification from '@/styles/images/Notification/apply_vehicle_rent_qualification.png';
import cardPassport from '@/styles/images/Notification/card_passport_expiry_information.png';
import contractExpiry from '@/styles/images/Notification/contract_expiry_information.png';
import otherNotification from '@/styles/images/Notification/default_notification_image.png';
import passportExpiry from '@/styles/images/Notification/passport_most_expiry_information.png';
import rentQualificationApproved from '@/styles/images/Notification/vehicle_rent_qualification_approved.png';
import rentQualificationRejected from '@/styles/images/Notification/vehicle_rent_qualification_rejected.png';
import { Typography } from '@/styles/typography';

/**
 * Read once when the module loads, because the map below is built at the same time.
 */
const TAGS = PersonalPushNotification.getTags();

/**
 * Finds the picture by tag. The four contract tags share one picture, whether monthly or hourly,
 * about to expire or expired. A tag that isn't listed gets the general picture in the row below,
 * so an unknown kind of notification still shows. The tags have to differ from one another: with
 * two equal keys, a Map keeps the later picture.
 */
const PICTURES = new Map<string, ImageSourcePropType>([
  [TAGS.APPROVE_VEHICLE_DRIVING_LICENCE, rentQualificationApproved],
  [TAGS.REJECT_VEHICLE_DRIVING_LICENCE, rentQualificationRejected],
  [TAGS.VEHICLE_DRIVING_LICENCE, applyRentQualification],
  [TAGS.PASSPORT_MOST_EXPIRED, passportExpiry],
  [TAGS.ADMISSION_PASSPORT_EXPIRED, admissionPassport],
  [TAGS.CARD_PASSPORT_EXPIRED, cardPassport],
  [TAGS.MONTHLY_CONTRACT_MOST_EXPIRED, contractExpiry],
  [TAGS.HOURLY_CONTRACT_MOST_EXPIRED, contractExpiry],
  [TAGS.MONTHLY_CONTRACT_EXPIRED, contractExpiry],
  [TAGS.HOURLY_CONTRACT_EXPIRED, contractExpiry],
]);

export function PersonalPushNotificationItem({ notification }: { notification: PersonalPushNotification }) {
  // An empty string means no date. The row then leaves the whole text out, so no blank line
  // remains.
  const { tag, title, subtitle, date } = notification;
  return (
    <View style={styles.row}>
      <Image source={PICTURES.get(tag) ?? otherNotification} style={styles.picture} />
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.subtitle}>{subtitle}</Text>
        {date !== '' && <Text style={styles.date}>{date}</Text>}
      </View>
    </View>
  );
}

/**
 * The picture has a fixed size and the texts take the rest of the width, so a long title wraps
 * beside the picture.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: 16,
    padding: 16,
    borderBottomWidth: 1,
    borderBottomColor: Colors.LIGHT_GRAY,
  },
  picture: { width: 56, height: 56 },
  texts: { flex: 1 },
  title: { ...Typography.content, color: Colors.PRIMARY_2, fontWeight: '500' },
  subtitle: { ...Typography.text, color: Colors.BLACK },
  date: { ...Typography.caption1, color: Colors.GREY_1 },
});
