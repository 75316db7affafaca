/*
 * Files a support ticket with the help desk under the name and email in the user store. Each
 * attachment is fetched from its link and uploaded first, because the ticket refers to files only
 * by the tokens that those uploads give back. The hook at the end wraps the same function that the
 * refund code calls directly.
 */
import axios from 'axios';
import { accountApi } from '@/api/accountApi';
import { Environment } from '@/constants/environment';
import { ZENDESK_CONFIG } from '@/constants/zendesk';
import { useUserStore } from '@/stores/userStore';
import { defineMutation } from './defineMutation';
import { responseOf } from './replies';

type Attachment = { result: { link: string; filename: string } };

type TicketRequest = {
  subject?: string;
  description: string;
  resources?: Attachment[];
  appVersion: string;
  engineLicenseNumber: string;
};

async function handOverAttachment({ result: { link, filename } }: Attachment): Promise<string> {
  // Raw bytes, since axios would otherwise decode the file as text and spoil it.
  const { data: file } = await axios.get<ArrayBuffer>(link, { responseType: 'arraybuffer' });
  const reply = await accountApi.uploadAttachmentToZendesk({ filename, file });
  const token = reply?.upload?.token;
  // The help desk answers a refused upload like any other; a ticket without its pictures would look complete.
  if (!token) throw new Error(`The help desk did not take ${filename}.`);
  return token;
}

/** Part of a write, too: staff then see to it. */
export async function createTicket({
  subject,
  description,
  resources,
  appVersion,
  engineLicenseNumber,
}: TicketRequest) {
  const { showName: name, email } = useUserStore.getState().user;
  // Tokens keep the order of `resources`. One failed hand-over rejects here, before any ticket is
  // sent.
  const uploads = await Promise.all((resources ?? []).map(handOverAttachment));
  const { STATUSES, CUSTOM_STATUSES, FORMS, FIELDS } = ZENDESK_CONFIG;
  const environment = new Environment();
  const isTest = environment.isDev || environment.isLocal;
  // An empty subject, like a missing one, gets the default title; on dev or local the prefix goes
  // before either.
  const ticket = {
    status: STATUSES.NEW,
    custom_status_id: CUSTOM_STATUSES.NEW,
    subject: `${isTest ? '[工程測試工單] ' : ''}${subject || '問題回報'}`,
    comment: { uploads, body: description },
    ticket_form_id: FORMS.QUESTION_REPORT,
    custom_fields: [
      { id: FIELDS.APP_VERSION, value: appVersion },
      { id: FIELDS.ENGINE_LICENSE_NUMBER, value: engineLicenseNumber },
    ],
    requester: { name, email },
  };
  return responseOf(accountApi.createTicketToZendesk({ ticket }));
}

export const useCreateZendeskTicket = defineMutation({ call: createTicket });
