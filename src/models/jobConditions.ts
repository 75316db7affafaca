/** What riders can ask of an offer. Keys are those of the job service: texts for trades, numbers for all else. */

export type JobOptionKey = string | number;
type JobOption = { key: JobOptionKey; text: string };

/** Parameters of the search. Several conditions may share one. */
const conditionKeys = {
  JOB_CAT: 'jobcat',
  WORK_TIME: 'wktm',
  WORKING_HOURS: 'workingHours',
  DISTINCT: 'dist',
} as const;
export type JobColumn = (typeof conditionKeys)[keyof typeof conditionKeys];

export const specificConditionKeys = { AROUND: 'around', POPULAR: 'popular' } as const;

export type JobCondition = {
  key: string;
  /** None: a school's condition, which the search knows in another form. */
  column?: JobColumn;
  text: string;
  isMultiple: boolean;
  /** One of its options is always chosen. */
  isRequire: boolean;
  /** The filter screen tells above it how many options of its column are chosen. */
  showTips: boolean;
  options: readonly JobOption[];
  getParseText: (option: JobOption) => string;
};

const several = { isMultiple: true, isRequire: false, showTips: false, getParseText: ({ text }: JobOption) => text };

export const conditions: readonly JobCondition[] = [
  {
    ...several,
    key: 'jobcat_1',
    column: conditionKeys.JOB_CAT,
    text: '熱門打工',
    showTips: true,
    options: [
      { key: '2002001000', text: '行政總務' },
      { key: '2005002000', text: '門市營業' },
      { key: '2005001000', text: '客服' },
      { key: '2006001000', text: '餐飲' },
      { key: '2010001000', text: '操作/技術' },
      { key: '2016002000', text: '教育輔導' },
      { key: '2011002000', text: '運輸物流' },
      { key: '2004001000', text: '行銷' },
      { key: '2014001000', text: '文字編譯' },
    ],
  },
  {
    ...several,
    key: 'jobcat_2',
    column: conditionKeys.JOB_CAT,
    text: '熱門實習',
    options: [
      { key: '2001000000', text: '經營/人資' },
      { key: '2003000000', text: '財會/金融' },
      { key: '2008000000', text: '研發' },
      { key: '2009000000', text: '生產製造/品管/環衛' },
      { key: '2004000000', text: '行銷/企劃/專案管理' },
    ],
  },
  {
    ...several,
    key: 'workingHours',
    column: conditionKeys.WORKING_HOURS,
    text: '上班時段',
    options: [
      { key: 1, text: '日班' },
      { key: 2, text: '晚班' },
      { key: 4, text: '大夜班' },
      { key: 8, text: '假日班' },
    ],
  },
  {
    ...several,
    key: 'wktm',
    column: conditionKeys.WORK_TIME,
    text: '休假制度',
    options: [
      { key: 0, text: '依公司規定' },
      { key: 1, text: '週休二日' },
    ],
  },
  {
    key: 'dist',
    column: conditionKeys.DISTINCT,
    text: '距離',
    isMultiple: false,
    isRequire: true,
    showTips: false,
    options: [
      { key: 1, text: '1 公里' },
      { key: 2, text: '2 公里' },
      { key: 5, text: '5 公里' },
      { key: 10, text: '10 公里' },
    ],
    getParseText: ({ text }) => `距離 ${text}`,
  },
];

const ofSchool = (key: string, text: string): JobCondition => ({
  key,
  text,
  isMultiple: false,
  isRequire: false,
  showTips: false,
  options: [{ key: 1, text }],
  getParseText: () => text,
});

export const specificConditions: readonly JobCondition[] = [
  ofSchool(specificConditionKeys.AROUND, '附近最熱門'),
  ofSchool(specificConditionKeys.POPULAR, '同學最關注'),
];

/** How many options of a column can be chosen at once, and what the column is called where that is told. */
export const optionsLimitByColumn: Partial<Record<JobColumn, number>> = { jobcat: 10 };
export const conditionsLimitNameGroupByColumn: Partial<Record<JobColumn, string>> = { jobcat: '工作類型' };

/** A school's list that is shorter than this says little. */
export const specificConditionMinimumRequiredJobNosCount = 10;

export const errorMessages = { OVER_THE_OPTIONS_LIMIT: 'OVER_THE_OPTIONS_LIMIT' } as const;

/** An entry of a filter: a list for a condition with several options, else the one option. */
export type FilteredCondition = { conditionKey: string; optionKeys: JobOptionKey | JobOptionKey[] };
