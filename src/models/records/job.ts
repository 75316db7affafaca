/** An offer as the outside job service tells it. */
export type JobRecord = {
  jobNo: string;
  jobName: string;
  appearDateDesc: string;
  custName: string;
  /** Some offers have no place: nothing, or 0 and 0. */
  lat?: number | string | null;
  lon?: number | string | null;
  salaryDesc: string;
  wktm: string;
  optionEdu: string;
  description: string;
  /** The address begins with "//". */
  link: { job: string };
};

export type JobSearchReply = { data: { list?: JobRecord[]; totalPage: number } };
export type JobTokenReply = { access_token?: string };

/** Number of an offer → how many riders have shown interest in it. */
export type JobBrowseCounts = Record<string, number>;
