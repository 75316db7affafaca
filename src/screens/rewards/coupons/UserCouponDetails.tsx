/*
 * Shows the details of a single coupon in a sheet, and a short instruction on how coupons get
 * used. The details run from name and description through the dates to the longer information. The
 * description and the information drop out when empty, and a date row decides for itself whether
 * it appears.
 */
import { StyleSheet, View } from 'react-native';
import { Markdown } from '@/components/Markdown';
import { Text } from '@/components/Text';
import { instantOf } from '@/models/period';
import type { UserCoupon } from '@/models/userCoupon';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { DateClass } from '@/utils/date';
import { SheetDivider, SheetHeading, SheetText, SheetTitle } from '../DetailsSheet';

function DateRow({ label, date }: { label: string; date: string | null }) {
  // When instantOf gives NaN the row vanishes whole, label included, before DateClass has to
  // format the value.
  if (Number.isNaN(instantOf(date))) return null;
  const { YMD, Hm } = new DateClass(date);
  return (
    <View style={styles.row}>
      <Text style={styles.label}>{label}</Text>
      <Text style={styles.value}>{YMD.replaceAll('/', ' / ')}</Text>
      <Text style={styles.value}>{Hm}</Text>
    </View>
  );
}

/** What a coupon is good for, and when. */
export function UserCouponDetails({ userCoupon }: { userCoupon: UserCoupon }) {
  // The start row carries the label of the validity period and the end row a blank one. Without a
  // start, the end row takes the label over.
  const { coupon, usableStart, usableEnd, createdAt } = userCoupon;
  const { information } = coupon.attributesObject;
  return (
    <>
      <SheetTitle text={coupon.name} />
      {coupon.description !== '' && <SheetText text={coupon.description} />}
      <SheetDivider />
      <SheetHeading text="優惠說明" />
      <DateRow label="有效期限" date={usableStart} />
      <DateRow label={usableStart ? ' ' : '有效期限'} date={usableEnd} />
      <DateRow label="領取時間" date={createdAt} />
      {information && (
        <>
          <SheetHeading text="詳細資訊" />
          <Markdown text={information} />
        </>
      )}
    </>
  );
}

export const UserCouponInstruction = () => (
  <>
    <SheetTitle text="優惠券如何使用？" />
    <SheetText text="結帳時，會自動帶入優惠券。將選擇目前可套用的優惠券進行折抵。" />
  </>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12 },
  label: { ...Typography.caption1, flex: 1, color: Colors.TEXT_GRAY_1 },
  value: { ...Typography.caption1, color: Colors.TEXT_BLACK },
});
