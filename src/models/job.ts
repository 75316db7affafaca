/*
 * Turns a record of the job service into the app's own names and numeric coordinates, and tells
 * whether the offer can be put on a map.
 */
import type { JobRecord } from './records/job';

/** An offer of work. */
export class Job {
  readonly id: string;
  readonly name: string;
  readonly appearDate: string;
  readonly customerName: string;
  /** 0 or not a number for an offer without a place. */
  readonly latitude: number;
  readonly longitude: number;
  readonly salaryDesc: string;
  readonly workTime: string;
  readonly optionEdu: string;
  readonly description: string;
  readonly link: string;

  constructor(record: JobRecord) {
    this.id = record.jobNo;
    this.name = record.jobName;
    this.appearDate = record.appearDateDesc;
    this.customerName = record.custName;
    // Number makes 0 of null and of empty text, but NaN of undefined, so hasPlace has to look for
    // both.
    this.latitude = Number(record.lat);
    this.longitude = Number(record.lon);
    this.salaryDesc = record.salaryDesc;
    this.workTime = record.wktm;
    this.optionEdu = record.optionEdu;
    this.description = record.description;
    this.link = `https:${record.link.job}`;
  }

  get hasPlace() {
    const { latitude, longitude } = this;
    // Only 0 for both means no place: a single 0 is a valid latitude or longitude.
    return Number.isFinite(latitude) && Number.isFinite(longitude) && !(latitude === 0 && longitude === 0);
  }
}
