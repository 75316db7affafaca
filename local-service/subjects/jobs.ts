import { CENTRE } from '../city/stations';
import { Refusal, subject } from '../context';

/** The job service and its token endpoint. */
export const jobsAuth = subject();
const JOB_TOKEN = 'job-service-token';
jobsAuth.post('/token', (c) => c.json({ access_token: JOB_TOKEN }));

export const jobs = subject();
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
  return c.json({ data: { list: c.req.query('page') === '1' ? jobList : [], totalPage: 1 } });
});

/** What the rider's own service adds to the jobs. */
export const jobRecords = subject();
jobRecords.post('/one-o-four/self/click-job', (c) => c.json({}));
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
jobRecords.get('/one-o-four/school-dep-hot-jobs/:school/:department', (c) =>
  c.json(jobList.slice(5, 9).map(({ jobNo }) => jobNo)),
);
