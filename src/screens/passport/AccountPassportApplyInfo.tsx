/*
 * Shows the rider's campus pass as a card, or a visitor's card with a button to apply. The
 * application record and the list of schools are turned into a status with type and school name,
 * and that status picks colour, texts and icon from a table. The card keeps no copy of the status:
 * after a deletion the record is fetched again and the card follows from it. The only local state
 * is whether the question before a deletion is open.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { SecondButton } from '@/components/SecondButton';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { ScreenNames } from '@/constants/screenNames';
import { useUpdateAccountApply } from '@/hooks/mutations/mutationHooks';
import { usePassportSchools } from '@/hooks/queries/queryHooks';
import { useSelfPassportApply } from '@/hooks/queries/userQueryHooks';
import { AccountPassportApply } from '@/models/accountPassportApply';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import portrait from '@/styles/images/ApplyPassport/passport_photo.png';
import unavailable from '@/styles/images/icon_unavailable.png';
import verified from '@/styles/images/icon_verified.png';
import logo from '@/styles/images/logo_simple_white.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { HintTwoOptionsModalWithBanner } from './HintTwoOptionsModalWithBanner';
import { getAccountPassportApplyInfo, PASSPORT_APPLY_STATUS as S } from './passportStatus';

/**
 * What sets one status apart from another on the campus card; the rest of the layout is the same
 * for all of them.
 */
type Look = {
  bar: string;
  label: string;
  /** Without it, the end of validity. */
  value?: string;
  icon?: ImageSourcePropType;
  /**
   * A function, because some texts name the type and the school. Those that don't simply ignore
   * the arguments.
   */
  note: (passportType: string, schoolName: string) => string;
};

/**
 * Used for a valid pass and, after an introduction, for one under review. With '學生' and '甲校' it
 * reads: 您的學生身份的適用校區為「甲校」，其餘地區將變回遊客身份。
 */
const validFor = (type: string, school: string) => `您的${type}身份的適用校區為「${school}」，其餘地區將變回遊客身份。`;

/**
 * The Record type demands an entry for each status but NOT_APPLIED, so a new status doesn't
 * compile until it has its look here. NOT_APPLIED needs none, as its card is drawn before the
 * table is read.
 */
const LOOKS: Record<Exclude<(typeof S)[keyof typeof S], typeof S.NOT_APPLIED>, Look> = {
  [S.VERIFIED]: { bar: Colors.PRIMARY_2, label: '有效期限', icon: verified, note: validFor },
  [S.UNVERIFIED]: {
    bar: Colors.PRIMARY_1,
    label: '狀態',
    value: '審核中',
    // Puts the text of a valid pass behind "once approved", so both statuses describe the area in
    // the same words.
    note: (type, school) => `您目前的身份仍為遊客。通過審核後，${validFor(type, school)}`,
  },
  [S.REJECTED]: {
    bar: Colors.DARK_GREY,
    label: '狀態',
    value: '審核未通過',
    icon: unavailable,
    note: () => '您的身份認證審核未通過，目前仍為遊客身份，請重新申請以享有專屬優惠。',
  },
  [S.EXPIRED]: {
    bar: Colors.DARK_GREY,
    label: '狀態',
    value: '已失效',
    icon: unavailable,
    note: () => '您的身份認證已失效，目前已恢復為遊客身份。',
  },
};

type FieldProps = { label: string; value: string; lines?: number; icon?: ImageSourcePropType; isWrong?: boolean };

/**
 * The text is cut off after `lines` lines, two unless told otherwise. It shrinks before the icon
 * does, so a long value can't push the icon out of the card.
 */
const Field = ({ label, value, lines = 2, icon, isWrong = false }: FieldProps) => (
  <View style={styles.field}>
    <Text style={styles.label}>{label}</Text>
    <View style={styles.line}>
      <Text numberOfLines={lines} style={[styles.value, isWrong && styles.wrong]}>
        {value}
      </Text>
      {icon && <Image source={icon} style={styles.icon} />}
    </View>
  </View>
);

/**
 * The children fill the column beside the portrait. Only campus cards carry the word in the bar.
 */
const Card = ({ bar, isCampus = false, children }: { bar: string; isCampus?: boolean; children: ReactNode }) => (
  <View style={styles.card}>
    <View style={[styles.bar, { backgroundColor: bar }]}>
      <Image source={logo} style={styles.logo} />
      {isCampus && <Text style={styles.campus}>University</Text>}
    </View>
    <View style={styles.body}>
      <Image source={portrait} style={styles.portrait} />
      <View style={styles.fields}>{children}</View>
    </View>
  </View>
);

function renderOperationButtons({ onModify, onDelete }: { onModify: () => void; onDelete: () => void }) {
  // The width is that of the wrapping view. Both wrappers have flex 1, so each button gets half of
  // the row, less the gap.
  const button = { render: SecondButton, id: BUTTON_ID.MAIN.MODIFY, height: 44, width: '100%' } as const;
  return (
    <View style={styles.buttons}>
      <View style={styles.button}>
        <TrackedButton {...button} title="申請變更" onPress={onModify} />
      </View>
      <View style={styles.button}>
        <TrackedButton {...button} title="刪除認證" onPress={onDelete} />
      </View>
    </View>
  );
}

/** The rider's campus pass, in the shape of an identity card; for everybody else a visitor's card. */
export function AccountPassportApplyInfo({ username }: { username: string }) {
  const { replace } = useAppNavigation();
  const schools = usePassportSchools();
  const record = useSelfPassportApply();
  const { mutate: update, isLoading: isDeleting } = useUpdateAccountApply();
  const [isAsking, setIsAsking] = useState(false);
  // For the schools only the first fetch blocks the page; a later refresh goes on unseen. A
  // deletion blocks it until the server has answered.
  useLoadingWhile((schools.isFetching && !schools.isFetched) || record.isLoading || isDeleting);

  // Built again only when the record changes, not at each render, such as when the question opens.
  // It is also built from undefined while nothing has been read.
  const apply = useMemo(() => new AccountPassportApply(record.data), [record.data]);
  const info = getAccountPassportApplyInfo(apply, schools.data);
  // Replaces this page rather than lying on top of it; both the first application and a change go
  // this way.
  const goToApply = () => replace(ScreenNames.APPLY_PASSPORT_SCREEN);

  // Someone with a valid pass would take the visitor's card for the loss of it.
  if (record.isError && record.data === undefined) {
    // Only when there is nothing to show: if a refresh fails but an earlier record is at hand, the
    // card stays.
    return (
      <View style={styles.block}>
        <LoadFailed fit="card" what="校園身份" onRetry={record.refetch} />
      </View>
    );
  }

  // Returning here also narrows the type of the status, without which the lookup in LOOKS below
  // wouldn't compile.
  if (info.status === S.NOT_APPLIED) {
    return (
      <View style={styles.block}>
        <Card bar={Colors.PRIMARY_1}>
          <Field label="姓名" value={username} lines={1} />
          <Field label="身份" value="遊客" />
        </Card>
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON_ID.MAIN.MODIFY}
          title="申請校園身份"
          width="100%"
          height={48}
          onPress={goToApply}
        />
      </View>
    );
  }

  const { status, passportType, schoolName } = info;
  const { bar, label, value, icon, note } = LOOKS[status];
  // Runs after the rider has confirmed; the delete button itself only opens the question.
  const remove = () => {
    setIsAsking(false);
    // Without an id there is no record to change. The question is closed by then, so the rider
    // isn't left in front of it.
    if (apply.id === null) return;
    // The fetched record redraws the card. If the update fails, the rider is told and the card
    // stays as it was.
    const steps = { onSuccess: () => void record.refetch(), onError: tellRider };
    // A deletion is an update: the record gets `selected: false` and no delete request is sent.
    update({ id: apply.id, payload: { selected: false } }, steps);
  };
  // Only the look of a valid pass has no `value`, so its last field shows the end date. The text
  // turns red by the icon: REJECTED and EXPIRED carry `unavailable`, while a pass under review has
  // no icon and keeps the normal colour.
  return (
    <View style={styles.block}>
      <Card bar={bar} isCampus>
        <View style={styles.pair}>
          <Field label="姓名" value={username} lines={1} />
          <View style={styles.kind}>
            <Field label="身份" value={passportType} />
          </View>
        </View>
        <Field label="學校" value={schoolName} />
        <Field label={label} value={value ?? apply.endDateString} icon={icon} isWrong={icon === unavailable} />
      </Card>
      <Text style={styles.note}>{note(passportType, schoolName)}</Text>
      {renderOperationButtons({ onModify: goToApply, onDelete: () => setIsAsking(true) })}
      <HintTwoOptionsModalWithBanner
        type="DELETE_PASSPORT"
        visible={isAsking}
        details={{ passportType }}
        onConfirm={remove}
        onCancel={() => setIsAsking(false)}
      />
    </View>
  );
}

/**
 * The card hides its overflow so that the coloured bar follows the rounded corners. In `pair` the
 * name may shrink and `kind` may not, which keeps the type readable.
 */
const styles = StyleSheet.create({
  block: { gap: 12, marginHorizontal: SIDE_MARGIN, marginBottom: 24 },
  card: {
    borderRadius: 10,
    backgroundColor: Colors.WHITE,
    overflow: 'hidden',
    boxShadow: '0px 1px 4px rgba(0, 0, 0, 0.15)',
  },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 44,
    paddingHorizontal: 16,
  },
  logo: { width: 67, height: 24, resizeMode: 'contain' },
  campus: { ...Typography.text, color: Colors.WHITE, fontWeight: '700' },
  body: { flexDirection: 'row', gap: 16, padding: 16 },
  portrait: { width: 90, height: 110 },
  fields: { flex: 1, gap: 8 },
  pair: { flexDirection: 'row', gap: 8 },
  // A long name gives way to it.
  kind: { flexShrink: 0 },
  field: { flexShrink: 1, flexGrow: 1, flexBasis: 'auto' },
  label: { ...Typography.caption2, color: Colors.TEXT_GRAY_1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  value: { ...Typography.text, color: Colors.TEXT_BLACK, fontWeight: '500', flexShrink: 1 },
  wrong: { color: Colors.RED_1 },
  icon: { width: 20, height: 20 },
  note: { ...Typography.caption2, color: Colors.TEXT_GRAY_1 },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});
