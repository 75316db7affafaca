/*
 * Keeps the two invoice texts that are being typed and gives the page what it needs to draw, check
 * and send them. The texts are stored together with the kind they belong to, so a form left over
 * from another kind can be told apart and replaced. A new kind and a typed text both reach the
 * parent through setInvoiceSettingHasChanged.
 */
import { useEffect, useRef, useState } from 'react';
import type { User } from '@/models/user';
import { areInvoiceTextsValid, type InvoiceTexts, invoiceRow, invoiceUpdate, storedInvoiceTexts } from './invoiceRules';

type Props = {
  /** The kind chosen on the page. */
  invoiceSetting: string;
  userProfile: User;
  setInvoiceSettingHasChanged: (hasChanged: true) => void;
};

export function useInvoiceInfoForm({ invoiceSetting, userProfile, setInvoiceSettingHasChanged }: Props) {
  const [form, setForm] = useState(() => ({
    type: invoiceSetting,
    texts: storedInvoiceTexts(invoiceSetting, userProfile),
  }));
  // Another kind begins with what is stored, whatever was typed for it before. Set while rendering, so that no field is
  // ever seen with another field's text.
  if (form.type !== invoiceSetting) {
    setForm({ type: invoiceSetting, texts: storedInvoiceTexts(invoiceSetting, userProfile) });
  }

  const previousType = useRef(invoiceSetting);
  useEffect(() => {
    // On the first run the ref already equals the kind, so opening the page is not reported as a
    // change.
    if (previousType.current === invoiceSetting) return;
    previousType.current = invoiceSetting;
    setInvoiceSettingHasChanged(true);
  }, [invoiceSetting, setInvoiceSettingHasChanged]);

  const change = (texts: InvoiceTexts) => {
    setInvoiceSettingHasChanged(true);
    // One setter writes both texts at once, so the field that was not touched must be passed along
    // unchanged.
    setForm({ type: invoiceSetting, texts });
  };
  const [first, second] = form.texts;
  const [isFirstValid, isSecondValid] = areInvoiceTextsValid(invoiceSetting, form.texts);
  const { textInputItems, notice } = invoiceRow(invoiceSetting);

  return {
    matchedInputTextInfo: { textInputItems, notice },
    formFieldInputsText: [
      { value: first, isValid: isFirstValid, set: (text: string) => change([text, second]) },
      { value: second, isValid: isSecondValid, set: (text: string) => change([first, text]) },
    ],
    getUpdateInvoiceInfo: () => invoiceUpdate(invoiceSetting, form.texts),
  };
}
