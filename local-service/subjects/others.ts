/*
 * Serves a help desk, a job search behind a token, and the counts and hot lists that go with the
 * jobs. Articles and jobs are built once when the module loads and stay the same for every
 * request. A client first fetches the token, then sends it as a bearer token to search. The hot
 * lists take their job numbers from the same job list, so each one can be found there.
 */
import type { ArticleRecord, ArticlesReply, AttachmentReply } from '@/models/records/helpDesk';
import { CENTRE } from '../city/stations';
import { Refusal, subject } from '../context';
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

/** The job service and its token endpoint. */
export const jobsAuth = subject();
/**
 * Shared by the endpoint that hands it out and the search that compares it, so both change
 * together.
 */
const JOB_TOKEN = 'job-service-token';
jobsAuth.post('/token', (c) => c.json({ access_token: JOB_TOKEN }));

export const jobs = subject();
/**
 * Values follow from the index, so they are the same at each start. Index 7 gives job number 7008,
 * the third name, a wage of 200 and a place 0.007 degrees from the centre. Indexes 0, 10 and 20
 * lie on the centre itself.
 */
const jobList = Array.from({ length: 30 }, (_, index) => ({
  jobNo: String(7001 + index),
  jobName: ['咖啡店夥伴', '圖書館工讀生', '外場服務員', '程式助教', '倉儲理貨'][index % 5],
  appearDateDesc: '12/20',
  custName: `湖畔商行 ${index + 1} 號店`,
  lat: CENTRE.latitude + Math.sin(index * 2.4) * 0.001 * (index % 10),
  lon: CENTRE.longitude + Math.cos(index * 2.4) * 0.001 * (index % 10),
  salaryDesc: `時薪 ${190 + (index % 6) * 10} 元`,
  wktm: '日班',
  optionEdu: '不拘',
  description: '工作單純，歡迎學生。',
  link: { job: `//jobs.example.com/${7001 + index}` },
}));
jobs.get('/jobs', (c) => {
  if (c.req.header('Authorization') !== `Bearer ${JOB_TOKEN}`) throw new Refusal('Unauthorized', 401);
  // The page is compared as text, so a request without a page gets an empty list, as does any page
  // after the first.
  return c.json({ data: { list: c.req.query('page') === '1' ? jobList : [], totalPage: 1 } });
});

/** What the rider's own service adds to the jobs. */
export const jobRecords = subject();
jobRecords.post('/one-o-four/self/click-job', (c) => c.json({}));
// Counts are derived from the id and need no storage: "7001,7002" gives 14 and 15.
jobRecords.get('/one-o-four/unique-clicks/:ids', (c) =>
  c.json(
    Object.fromEntries(
      c.req
        .param('ids')
        .split(',')
        .map((id) => [id, Number(id) % 17]),
    ),
  ),
);
jobRecords.get('/one-o-four/school-hot-jobs/:school', (c) => c.json(jobList.slice(0, 5).map(({ jobNo }) => jobNo)));
// Takes jobs 7006 to 7009, which don't overlap with the school's list of 7001 to 7005.
jobRecords.get('/one-o-four/school-dep-hot-jobs/:school/:department', (c) =>
  c.json(jobList.slice(5, 9).map(({ jobNo }) => jobNo)),
);
