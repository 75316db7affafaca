import type { JobRecord } from '@/models/records/job';
import { CENTRE } from '../city/stations';
import { pick, seededRandom } from '../random';

/** An offer with what the search knows of it beside its record. */
export type Offer = { record: JobRecord; trade: string; holidays: 0 | 1; hours: 1 | 2 | 4 | 8 };

/** Code of the trade, and what its offers are called. */
const TRADES: [code: string, ...names: string[]][] = [
  ['2002001000', '行政助理', '系辦工讀生'],
  ['2005002000', '門市人員', '書店店員'],
  ['2005001000', '線上客服', '電話客服'],
  ['2006001000', '咖啡店夥伴', '外場服務員', '早餐店助手'],
  ['2010001000', '實驗室助理', '產線技術員'],
  ['2016002000', '國中數學家教', '程式助教'],
  ['2011002000', '倉儲理貨', '市區外送員'],
  ['2004001000', '活動宣傳', '社群小編'],
  ['2014001000', '英文翻譯', '校對工讀生'],
  ['2001001000', '人資實習生'],
  ['2003002000', '會計實習生'],
  ['2008001000', '研發實習生'],
  ['2009003000', '品管實習生'],
  ['2004003000', '專案企劃實習生'],
];
const EMPLOYERS = ['湖畔商行', '松果餐飲', '北門文具', '晨光實業', '大草原旅宿', '青苔科技', '小河書屋', '風城物流'];
const HOURS = [
  [1, '日班，09:00 至 17:00'],
  [2, '晚班，17:00 至 22:00'],
  [4, '大夜班，23:00 至 07:00'],
  [8, '假日班，時段可議'],
] as const;
const DESCRIPTION =
  '環境單純，同事好相處，歡迎學生，無經驗可。\n可依課表排班，每週至少兩天。\n請先投遞履歷，三天內回覆面試時間。';

/** How many offers there are between these distances from the centre. */
const RINGS = [
  { from: 0, to: 980, count: 2986 },
  { from: 1050, to: 1950, count: 700 },
  { from: 2100, to: 4900, count: 900 },
  { from: 5200, to: 9800, count: 400 },
];
const WITHOUT_PLACE = 12;
const METRES_PER_DEGREE = 111_320;

/** In a park, where it stands alone on the map also from afar. */
const KIOSK = { north: 450, east: 0, alone: 300 };

function buildOffers(): Offer[] {
  const random = seededRandom('jobs');
  const offers: Offer[] = [];
  const add = (place: { north: number; east: number } | null, name?: string) => {
    const [trade, ...names] = pick(random, TRADES);
    const [hours, workTime] = pick(random, HOURS);
    const jobNo = String(7001 + offers.length);
    const record: JobRecord = {
      jobNo,
      jobName: name ?? pick(random, names),
      appearDateDesc: `12/${10 + Math.floor(random() * 12)}`,
      custName: `${pick(random, EMPLOYERS)} ${1 + Math.floor(random() * 40)} 號店`,
      lat: place && CENTRE.latitude + place.north / METRES_PER_DEGREE,
      lon: place && CENTRE.longitude + place.east / (METRES_PER_DEGREE * Math.cos((CENTRE.latitude * Math.PI) / 180)),
      salaryDesc: `時薪 ${190 + Math.floor(random() * 8) * 10} 元`,
      wktm: workTime,
      optionEdu: random() < 0.7 ? '不拘' : '大學',
      description: DESCRIPTION,
      link: { job: `//jobs.example.com/job/${jobNo}` },
    };
    offers.push({ record, trade, hours, holidays: random() < 0.5 ? 1 : 0 });
  };

  add(KIOSK, '湖心小屋店員');
  for (const { from, to, count } of RINGS) {
    for (let left = count; left > 0; ) {
      const distance = Math.sqrt(from ** 2 + random() * (to ** 2 - from ** 2));
      const angle = random() * 2 * Math.PI;
      const place = { north: distance * Math.cos(angle), east: distance * Math.sin(angle) };
      if (Math.hypot(place.north - KIOSK.north, place.east - KIOSK.east) < KIOSK.alone) continue;
      add(place);
      left -= 1;
    }
    if (from > 0) continue;
    for (let left = WITHOUT_PLACE; left > 0; left -= 1) add(null);
    // The last of those nearby: a search for this name finds it on its last page only.
    add({ north: -200, east: 60 }, '標本館夜間管理員');
  }
  return offers;
}

let offers: Offer[] | undefined;

/** The same for all worlds, made when somebody first asks. 3,000 of them lie within a kilometre of the centre. */
export function allOffers() {
  offers ??= buildOffers();
  return offers;
}
