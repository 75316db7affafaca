import type { ArticleRecord, ArticlesReply, AttachmentReply } from '@/models/records/helpDesk';
import { subject } from '../context';
import { keepUpload } from '../uploads';

/** The hosted help desk. */
export const desk = subject();

const article = (id: number, title: string, label: string): ArticleRecord => ({
  id,
  title,
  body: `<p>${title}：請依照畫面上的說明操作，若仍有問題請聯繫客服。</p>`,
  label_names: [label],
});
const articles = [
  article(1, '如何開始騎乘', 'common-while-ride'),
  article(2, '無法還車怎麼辦', 'common-while-ride'),
  article(3, '如何修改綁定的手機', 'common-among-users'),
  article(4, '方案何時扣款', 'common-about-monthly-ride-plan'),
  article(5, '悠遊券可以用多久', 'common-about-hourly-ride-plan'),
];
desk.get('/help_center/articles/search.json', (c) => {
  const label = c.req.query('label_names') ?? '';
  return c.json({ results: articles.filter(({ label_names }) => label_names.includes(label)) } satisfies ArticlesReply);
});
desk.post('/tickets.json', (c) => c.json({ ticket: { id: 1 } }, 201));
desk.post('/uploads.json', async (c) => {
  const bytes = new Uint8Array(await c.req.arrayBuffer());
  const id = keepUpload(c.get('world'), { type: 'image/jpeg', bytes });
  return c.json({ upload: { token: `upload-${id}` } } satisfies AttachmentReply, 201);
});

/** What riders report to the service itself. */
export const reports = subject();
reports.post('/question-reports/in-return', (c) => c.json({}));
