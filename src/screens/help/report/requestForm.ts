import { FAQ_LINK } from '@/constants/app';
import { type QuestionParams, ZENDESK_CONFIG } from '@/constants/zendesk';
import type { MachineType } from '@/models/records/machine';
import { RentalLogs } from '@/models/rentalLogs';
import type { User } from '@/models/user';
import { resolveHost } from '@/platform/hosts';
import type { Route } from '@/stores/routeStore';
import { withQuery } from '@/utils/webHost';
import type { Known } from '../useVisitAddress';

const { FORMS, FIELDS } = ZENDESK_CONFIG;

export type Question = {
  questionParams?: QuestionParams;
  aboutRentalLog?: boolean;
  /** From where the rider has come. */
  before?: Route;
};

/** The ride that the screen before showed, else the one that began last. */
function reportedRide({ before }: Question, { rentalLogs, latestRentalLog }: User) {
  const { rentalLogId, machineType }: { rentalLogId?: unknown; machineType?: MachineType } = before?.params ?? {};
  const id = Number(rentalLogId);
  if (!id) return latestRentalLog;
  return new RentalLogs(rentalLogs).getRentalLogById(id, machineType) ?? { id, engineLicenseNumber: undefined };
}

function getRentalLogPreFillFieldPayload(question: Question, user: User): QuestionParams {
  if (!question.aboutRentalLog) return {};
  const ride = reportedRide(question, user);
  return { [FIELDS.ENGINE_LICENSE_NUMBER]: ride?.engineLicenseNumber, [FIELDS.RENTAL_LOG_ID]: ride?.id };
}

/** The help desk's page on which a request is written. */
export const requestFormPage = () => resolveHost(`${FAQ_LINK.MAIN}/requests/new`);

/** That page, filled in. What the app knows by itself counts more than what the rider was sent here with. */
export function requestFormAddress(question: Question, { user, appVersion, bundleLabel }: Known) {
  const { accountId } = user.auth;
  const fields: QuestionParams = {
    ...question.questionParams,
    [FIELDS.APP_VERSION]: appVersion,
    [FIELDS.CODE_PUSH_VERSION]: bundleLabel,
    [FIELDS.ANONYMOUS_REQUESTER_EMAIL]: user.email,
    [FIELDS.SUBJECT]: `ID-${accountId || '未取得'}`,
    ...getRentalLogPreFillFieldPayload(question, user),
  };
  return withQuery(requestFormPage(), [
    ['ticket_form_id', accountId ? FORMS.QUESTION_REPORT : FORMS.UNAUTHORIZED],
    ...Object.entries(fields).map(([key, value]) => [`tf_${key}`, value] as const),
  ]);
}
