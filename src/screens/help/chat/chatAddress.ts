/*
 * Builds the chat page's address, with the app's version and the rider's contact details as
 * fields.
 */
import { ZENDESK_CONFIG } from '@/constants/zendesk';
import { webPageAddress } from '@/utils/webHost';
import type { Known } from '../useVisitAddress';

const { FIELDS } = ZENDESK_CONFIG;

/**
 * A missing bundle label becomes '0', a missing mobile number an empty field.
 */
export const chatAddress = ({ user, appVersion, bundleLabel = '0' }: Known) =>
  webPageAddress('helpChat', {
    [FIELDS.APP_VERSION]: appVersion,
    [FIELDS.CODE_PUSH_VERSION]: bundleLabel,
    [FIELDS.MOBILE_NUMBER]: user.mobileNumber ?? '',
    [FIELDS.EMAIL_FOR_CONTACT]: user.email,
  });
