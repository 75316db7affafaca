import type { JobBrowseCounts, JobSearchReply, JobTokenReply } from '@/models/records/job';
import { allOffers, type Offer } from '../catalogue/jobs';
import { metresBetween } from '../city/stations';
import { Refusal, type ServiceContext, subject } from '../context';

/** The job service and its token endpoint. */
export const jobsAuth = subject();
const JOB_TOKEN = 'job-service-token';
jobsAuth.post('/token', (c) => c.json({ access_token: JOB_TOKEN } satisfies JobTokenReply));

/** The whole trade for a code that ends in "000000", else one kind of work in it. */
const isOfTrade = ({ trade }: Offer, code: string) =>
  trade.startsWith(code.endsWith('000000') ? code.slice(0, 4) : code);

/** What each parameter of the search lets through. Several values mean any of them. */
const TESTS: Record<string, (offer: Offer, value: string) => boolean> = {
  jobcat: isOfTrade,
  wktm: ({ holidays }, value) => holidays === Number(value),
  workingHours: ({ hours }, value) => hours === Number(value),
  jobNos: ({ record }, value) => record.jobNo === value,
};

function isInReach({ record: { lat, lon } }: Offer, c: ServiceContext) {
  const kilometres = c.req.query('dist');
  if (!kilometres || !lat || !lon) return true;
  const from = { latitude: Number(c.req.query('lat')), longitude: Number(c.req.query('lon')) };
  return metresBetween(from, { latitude: Number(lat), longitude: Number(lon) }) <= Number(kilometres) * 1000;
}

export const jobs = subject();
jobs.get('/jobs', (c) => {
  if (c.req.header('Authorization') !== `Bearer ${JOB_TOKEN}`) throw new Refusal('Unauthorized', 401);
  const tests = Object.entries(TESTS).flatMap(([name, test]) => {
    const values = c.req.query(name)?.split(',');
    return values ? [(offer: Offer) => values.some((value) => test(offer, value))] : [];
  });
  const found = allOffers().filter((offer) => isInReach(offer, c) && tests.every((test) => test(offer)));
  const [page, size] = [Number(c.req.query('page') ?? 1), Number(c.req.query('pageSize') ?? 20)];
  const list = found.slice((page - 1) * size, page * size).map(({ record }) => record);
  return c.json({ data: { list, totalPage: Math.ceil(found.length / size) } } satisfies JobSearchReply);
});

/** What the rider's own service adds to the jobs. */
export const jobRecords = subject();
jobRecords.post('/one-o-four/self/click-job', (c) => c.json({}));
jobRecords.get('/one-o-four/unique-clicks/:ids', (c) => {
  const ids = c.req.param('ids').split(',');
  return c.json(Object.fromEntries(ids.map((id) => [id, Number(id) % 17])) satisfies JobBrowseCounts);
});

/** Too few of them follow the same offers for a list of their own. */
const SMALL_DEPARTMENT = '哲學系';
const hotOffers = (from: number, count: number) =>
  allOffers()
    .slice(from, from + count)
    .map(({ record }) => record.jobNo);
jobRecords.get('/one-o-four/school-hot-jobs/:school', (c) => c.json(hotOffers(0, 12)));
jobRecords.get('/one-o-four/school-dep-hot-jobs/:school/:department', (c) =>
  c.json(hotOffers(20, c.req.param('department') === SMALL_DEPARTMENT ? 9 : 12)),
);
