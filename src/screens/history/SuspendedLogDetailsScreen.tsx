/*
 * Shows one paid fine: the same row as in the history, then the amount, the reason and the card
 * that was charged. The route brings nothing but the fine's id; `useFine` looks the fine up, and
 * SubjectGate hands it to the content once it is known, or offers the retry. The row is passed as
 * disabled and without its arrow, since a paid fine's row leads to this very screen.
 */
import { View } from 'react-native';
import { CheckoutDetailField } from '@/components/checkout/CheckoutDetailField';
import { PaidCreditCard } from '@/components/checkout/PaidCreditCard';
import { SettingsPage, useSettingsHeader } from '@/components/SettingsPage';
import { SubjectGate } from '@/components/SubjectGate';
import { SuspendedImposeCheckoutFields } from '@/models/checkout/fineFields';
import { CreditCard } from '@/models/creditCard';
import type { PenaltyRemark } from '@/models/records/account';
import type { ScreenProps } from '@/navigation/screenParams';
import { SuspendedLog } from '@/screens/history/SuspendedLog';
import { Colors } from '@/styles/colors';
import { parseJsonText } from '@/utils/jsonText';
import { type Fine, useFine } from '../checkout/fine/useFine';

declare module '@/navigation/screenParams' {
  interface ScreenParams {
    SUSPENDED_LOG_DETAILS_SCREEN: { suspendedId: number };
  }
}

type FieldsProps = { suspendedLog: Pick<Fine, 'fine' | 'description' | 'remark'> };

/**
 * The field titles serve as React keys, so they have to differ from one another.
 */
export function SuspendedLogDetailsFields({ suspendedLog: { fine, description, remark } }: FieldsProps) {
  const fields = new SuspendedImposeCheckoutFields({ amount: fine, suspendedImposeReason: description });
  // `remark` is JSON text, and the card's data lie under `imposed`. With `{}` as the fallback, a
  // remark without them gives CreditCard undefined.
  const card = new CreditCard(parseJsonText<PenaltyRemark>(remark, {})?.imposed);
  return (
    <View style={{ gap: 10 }}>
      {fields.value.map((field) => (
        <CheckoutDetailField key={field.title} field={field} />
      ))}
      <PaidCreditCard creditCard={card} customStyles={{ backgroundColor: Colors.WHITE }} />
    </View>
  );
}

/** A paid fine. */
export function SuspendedLogDetailsScreen({ route: { params } }: ScreenProps<'SUSPENDED_LOG_DETAILS_SCREEN'>) {
  useSettingsHeader({ title: '騎乘記錄' });
  // `params` may be missing at run time despite its type; the id is then undefined.
  const { fine, onRetry } = useFine(params?.suspendedId);
  return (
    <SubjectGate subject={fine} onRetry={onRetry}>
      {(known) => (
        <SettingsPage>
          <View style={{ gap: 10 }}>
            <SuspendedLog suspendedLog={known} disabled showRightArrowIcon={false} />
            <SuspendedLogDetailsFields suspendedLog={known} />
          </View>
        </SettingsPage>
      )}
    </SubjectGate>
  );
}
