/*
 * Renders the help centre's article page, its request form and a chat page, all built by `page`,
 * whose script supplies the `tell` they call. The form and the chat print the query they were
 * opened with, so the values the app passed along can be read on screen. The chat links on to the
 * form and to the articles.
 */
import { html } from 'hono/html';
import { ZENDESK_CONFIG } from '@/constants/zendesk';
import { type ServiceContext, subject, worldAddress } from '../context';
import { page } from './page';

const { FORMS, FIELDS } = ZENDESK_CONFIG;

const FORM_NAMES: Record<string, string> = {
  [FORMS.QUESTION_REPORT]: '會員的問題回報',
  [FORMS.UNAUTHORIZED]: '訪客的問題回報',
};
const FIELD_NAMES: Record<string, string> = {
  [FIELDS.SUBJECT]: '主旨',
  [FIELDS.ANONYMOUS_REQUESTER_EMAIL]: '電子郵件',
  [FIELDS.EMAIL_FOR_CONTACT]: '聯絡信箱',
  [FIELDS.MOBILE_NUMBER]: '手機號碼',
  [FIELDS.APP_VERSION]: 'App 版本',
  [FIELDS.CODE_PUSH_VERSION]: '更新版本',
  [FIELDS.ENGINE_LICENSE_NUMBER]: '車牌號碼',
  [FIELDS.RENTAL_LOG_ID]: '騎乘編號',
  [FIELDS.ERROR_STATUS_CODE]: '錯誤代碼',
};
/**
 * A field without an entry shows under its raw key, so nothing passed along is lost.
 */
const nameOf = (field: string) => FIELD_NAMES[field] ?? field;

const appOf = (c: ServiceContext) => `${worldAddress(c)}app/`;

/** Pages of the help desk: the centre's articles, and its form for requests. */
export const deskPages = subject();

deskPages.get('/hc/zh-tw/requests/new', (c) => {
  const { ticket_form_id: formId = '', ...query } = c.req.query();
  // Only prefilled fields are listed: `tf_123=abc` becomes an input labelled by `nameOf('123')`,
  // while `from=chat` is left out.
  const fields = Object.entries(query).filter(([name]) => name.startsWith('tf_'));
  return c.html(
    page(
      '提交請求',
      appOf(c),
      html`<p>表單：${FORM_NAMES[formId] ?? `未知 ${formId}`}</p>
        ${fields.map(([name, value]) => html`<label>${nameOf(name.slice(3))}<input value="${value}" /></label>`)}
        <label>說明<textarea rows="4"></textarea></label>
        <button onclick="tell({ messageType: 'REQUEST_SENT' })">提交</button>`,
    ),
  );
});

deskPages.get('/hc/*', (c) => c.html(page('幫助中心', appOf(c), html`<p>這裡是幫助中心的文章。</p>`)));

/** The app's header covers the page's title. */
export const helpChat = subject();

helpChat.get('/helpChat', (c) => {
  const helpCentre = `${worldAddress(c)}desk/hc/zh-tw`;
  return c.html(
    page(
      '客服',
      appOf(c),
      html`<p>您好，請問需要什麼協助？</p>
        <dl>
          ${Object.entries(c.req.query()).map(([name, value]) => html`<dt>${nameOf(name)}</dt><dd>${value}</dd>`)}
        </dl>
        <p><a href="${helpCentre}/requests/new?from=chat">填寫問題回報</a></p>
        <p><a href="${helpCentre}">瀏覽幫助中心</a></p>
        <label>訊息<input placeholder="輸入訊息" /></label>
        <script>tell({ messageType: 'OPENED_CHAT_BOT' });</script>`,
    ),
  );
});
