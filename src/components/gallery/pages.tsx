/*
 * Builds the samples of whole pages from fixed texts and figures passed as props. The larger
 * layouts are small components, the rest inline functions; `page` puts them into one group, and
 * the exported list collects them. RIDE and COST feed both the checkout groups and the result
 * page, so a change to either shows in two pictures. The gate appears twice because a null subject
 * and an undefined one with a retry are different states.
 */
import { StyleSheet, View } from 'react-native';
import failBanner from '@/styles/images/CheckOut/fail_checkout_banner.png';
import { Card } from '../Card';
import { CheckoutDetailField } from '../checkout/CheckoutDetailField';
import { FormField } from '../FormField';
import { LabelValue, ValueButton } from '../LabelValue';
import { LoadFailed } from '../LoadFailed';
import { ModalText } from '../ModalText';
import { Picker } from '../Picker';
import { ResultPage } from '../ResultPage';
import { SettingsPage } from '../SettingsPage';
import { SettingsRow } from '../SettingsRow';
import { SettingsSection } from '../SettingsSection';
import { StepPage } from '../StepPage';
import { SubjectGate } from '../SubjectGate';
import type { Sample } from './sample';

/**
 * A press must change nothing, as a sample stands for one state.
 */
const nothing = () => {};

/**
 * The second row has a long text and the third a `small` note, so one group shows plain, long and
 * annotated rows.
 */
const RIDE = {
  title: '騎乘資訊',
  children: [
    { title: '租用時間', info: '15 分鐘' },
    { title: '出發站點', info: '國立清華大學 工程一館西側機車停車場旁' },
    { title: '還車站點', info: '綜三館', small: '站點外還車 50 元' },
  ],
};
/**
 * The result sample passes the same total as the number 45, while here it is text: change both
 * together.
 */
const COST = { header: '費用', title: '合計', info: '$ 45', children: [{ title: '咘幣折抵', info: '-$ 5' }] };

/**
 * `LoadFailed` stands here in both fits: `row` among the rows of a card, `card` in the place of a
 * whole one.
 */
const Cards = () => (
  <View style={styles.cards}>
    <Card title="本期方案">
      <LabelValue label="方案名稱" value="月騎方案" />
      <LabelValue label="下次扣款日">
        <ValueButton id="sample" text="查看" onPress={nothing} />
      </LabelValue>
      <LoadFailed fit="row" what="優惠券" onRetry={nothing} />
    </Card>
    <LoadFailed fit="card" what="方案資訊" onRetry={nothing} />
  </View>
);

/**
 * Three kinds of field side by side: a filled one, one with a warning, and one that wraps a picker
 * instead of taking a value.
 */
const Form = () => (
  <StepPage title="申請校園身份" intro="請填寫以下資料">
    <View style={styles.form}>
      <FormField label="姓名" value="王小明" />
      <FormField label="Email" value="me@" warning="Email 格式不正確！" />
      <FormField label="學位">
        <Picker title="學位" value="" />
      </FormField>
    </View>
  </StepPage>
);

/**
 * The rows differ in their flags: a plain one, a verified one, and a dangerous one without an
 * arrow.
 */
const Settings = () => (
  <SettingsPage>
    <SettingsSection title="個人資訊" tip="電動機車僅在特定場域提供，非所有站點皆可租借。">
      <SettingsRow label="名稱" value="王小明" arrow="right" onPress={nothing} />
      <SettingsRow label="手機" value="0912345678" isVerified arrow="right" onPress={nothing} />
      <SettingsRow label="登出" isDanger onPress={nothing} />
    </SettingsSection>
  </SettingsPage>
);

/**
 * Fixes the group, so that the samples of this list can't drift apart. `render` is a component
 * type, which both a named component such as `Form` and an inline function satisfy.
 */
const page = (name: string, render: Sample['render']): Sample => ({ name, group: 'pages', render });

/** What whole pages are made of: failed loads, gates, results, forms. */
export const pageSamples: Sample[] = [
  page('load-failed', () => <LoadFailed onRetry={nothing} />),
  page('cards', Cards),
  page('checkout-gate-nothing', () => <SubjectGate subject={null}>{() => null}</SubjectGate>),
  page('checkout-gate-failed', () => (
    <SubjectGate subject={undefined} onRetry={nothing}>
      {() => null}
    </SubjectGate>
  )),
  page('checkout-groups', () => (
    <View style={styles.groups}>
      <CheckoutDetailField field={RIDE} />
      <CheckoutDetailField field={COST} />
    </View>
  )),
  page('result', () => (
    <ResultPage
      onGoBack={nothing}
      title="還車成功"
      amount={45}
      groups={[RIDE, COST]}
      buttons={[{ id: 'sample', title: '確認', onPress: nothing }]}
    />
  )),
  page('result-failed', () => (
    <ResultPage
      banner={failBanner}
      title="付款失敗"
      cardEnd={<ModalText content="網路異常，請檢查網路狀態後再試一次" />}
      buttons={[
        { id: 'home', title: '返回主頁', onPress: nothing, isBusy: true },
        { id: 'setting', title: '編輯付款方式', onPress: nothing, isSecond: true },
      ]}
    />
  )),
  page('form', Form),
  page('settings', Settings),
];

const styles = StyleSheet.create({
  cards: { padding: 20, gap: 16 },
  form: { gap: 16, marginTop: 24 },
  groups: { gap: 8 },
});
