/*
 * Answers article searches, tickets and uploads of a help desk from data built in memory, and
 * takes one kind of question report. A search builds the articles for the asking world's address
 * and then filters them by label. Tickets and reports are acknowledged without being stored, while
 * an uploaded file is kept in the caller's world and comes back as a token made from its id.
 */
import { ZENDESK_CONFIG } from '@/constants/zendesk';
import type { ArticleRecord, ArticlesReply, AttachmentReply } from '@/models/records/helpDesk';
import { subject, worldAddress } from '../context';
import { keepUpload } from '../uploads';

/** The hosted help desk. */
export const desk = subject();

const { MONTHLY, HOURLY, COMMON_WHILE_RIDE, COMMON_AMONG_USERS } = ZENDESK_CONFIG.FAQ_LABELS;

/** The help desk's editor writes such markup. */
const article = (id: number, title: string, body: string, ...label_names: string[]): ArticleRecord => ({
  id,
  title,
  body,
  label_names,
});
/**
 * A function, because links and pictures in the bodies need the world's address, which is known
 * only per request. Paths are joined to it directly, so it must end in a slash.
 */
const articles = (world: string) => [
  article(
    1,
    '如何開始騎乘',
    `<p>請依序完成：</p><ol><li>掃描車上的 <strong>QR Code</strong></li><li>確認車況</li><li>按下「開始騎乘」</li></ol>`,
    COMMON_WHILE_RIDE,
    'top',
  ),
  article(
    2,
    '無法還車怎麼辦',
    `<p>請先確認：</p><ul><li>車輛停在停車格內</li><li>手機已開啟定位</li></ul><p>仍無法還車時，請到<a href="${world}desk/hc/zh-tw/requests/new">問題回報</a>聯絡客服。</p>`,
    COMMON_WHILE_RIDE,
  ),
  article(
    3,
    '如何修改綁定的手機',
    `<p><strong>注意：</strong>在新手機登入後，依照畫面上的說明操作。</p>`,
    COMMON_AMONG_USERS,
  ),
  article(
    4,
    '停車格在哪裡',
    `<h2>站點的樣子</h2><p><img src="${world}pictures/street/%E7%AB%99%E9%BB%9E/1" alt="站點"></p><p><span style="color: #00513f;">地圖上的每個圓點都是一個站點。</span></p>`,
    COMMON_AMONG_USERS,
    'top',
  ),
  article(
    5,
    '如何聯絡客服',
    `<p>請到<a href="${world}desk/hc/zh-tw">幫助中心</a>，或撥打 <strong>客服專線</strong>。<br>服務時間：<em>週一至週五</em></p>`,
    COMMON_AMONG_USERS,
    'top',
  ),
  article(6, '方案何時扣款', `<p>每期開始的<strong>第一天</strong>扣款。</p>`, MONTHLY),
  article(7, '悠遊券可以用多久', `<p>啟用後在期限內不限次數騎乘。</p>`, HOURLY),
];
desk.get('/help_center/articles/search.json', (c) => {
  const label = c.req.query('label_names') ?? '';
  // The parameter is one label and must equal an article's label as a whole. It isn't split at
  // commas.
  const found = articles(worldAddress(c)).filter(({ label_names }) => label_names.includes(label));
  return c.json({ results: found } satisfies ArticlesReply);
});
desk.post('/tickets.json', (c) => c.json({ ticket: { id: 1 } }, 201));
desk.post('/uploads.json', async (c) => {
  const bytes = new Uint8Array(await c.req.arrayBuffer());
  // The bytes are recorded as JPEG whatever type the request declares. An id of 5 gives the token
  // "upload-5".
  const id = keepUpload(c.get('world'), { type: 'image/jpeg', bytes });
  return c.json({ upload: { token: `upload-${id}` } } satisfies AttachmentReply, 201);
});

/** What riders report to the service itself. */
export const reports = subject();
reports.post('/question-reports/in-return', (c) => c.json({}));
