/*
 * Keeps the rider's choices for the job search and turns them into a query and a summary. Entries
 * hold option keys only; texts, columns and limits are looked up in the tables of conditions.
 * Presses come in through setFilteredConditions, where choosing a school's list drops the keyword
 * and the other options. Such a list has no column, so fetchMethodQueryString leaves it out, and
 * its query comes from the methods that take job numbers.
 */
import type { Job } from './job';
import {
  conditions,
  conditionsLimitNameGroupByColumn,
  errorMessages,
  type FilteredCondition,
  type JobColumn,
  type JobCondition,
  type JobOptionKey,
  optionsLimitByColumn,
  specificConditionKeys,
  specificConditionMinimumRequiredJobNosCount,
  specificConditions,
} from './jobConditions';

const keysOf = ({ optionKeys }: FilteredCondition) => (Array.isArray(optionKeys) ? optionKeys : [optionKeys]);
const conditionOf = (conditionKey: string) => conditions.find(({ key }) => key === conditionKey);

const CATERING = '餐飲';

/**
 * What the rider looks for: either a keyword and options, or what is in demand at the rider's school. It is changed in
 * place; `setJobFilter` of the store then tells everybody.
 */
export class JobFilter {
  keyword: string;
  filteredConditions: FilteredCondition[];
  readonly school: string | null;
  readonly department: string | null;

  constructor(
    keyword?: string | null,
    filteredConditions?: FilteredCondition[] | null,
    school?: string | null,
    department?: string | null,
  ) {
    this.keyword = keyword || '';
    // A given list is kept, not copied, and later changed in place. An empty list counts as given;
    // only null or undefined brings the default.
    this.filteredConditions = filteredConditions ?? this.defaultFilterConditions;
    this.school = school || null;
    this.department = department || null;
  }

  get conditions() {
    return conditions;
  }

  get specificConditions() {
    return specificConditions;
  }

  get specificConditionMinimumRequiredJobNosCount() {
    return specificConditionMinimumRequiredJobNosCount;
  }

  get optionsLimitByColumn() {
    return optionsLimitByColumn;
  }

  get conditionsLimitNameGroupByColumn() {
    return conditionsLimitNameGroupByColumn;
  }

  /** A fresh copy each time: filters change their entries in place. */
  get defaultFilterConditions(): FilteredCondition[] {
    return [{ conditionKey: 'dist', optionKeys: 1 }];
  }

  get isFilteredAroundJobs() {
    // Also true when there are no entries at all, as is isFilteredPopularJobs.
    return this.filteredConditions.every(({ conditionKey }) => conditionKey === specificConditionKeys.AROUND);
  }

  get isFilteredPopularJobs() {
    return this.filteredConditions.every(({ conditionKey }) => conditionKey === specificConditionKeys.POPULAR);
  }

  /** The summary for the rider, in the order of the tables. */
  get filteredConditionsString() {
    const texts = [...specificConditions, ...conditions].flatMap((condition) =>
      condition.options
        .filter(({ key }) => this.existConditionOption(condition, key))
        .map((option) => condition.getParseText(option)),
    );
    return [...(this.keyword ? [this.keyword] : []), ...texts].join('、');
  }

  /** The search's own parameters, in the order in which the rider chose them. */
  get fetchMethodQueryString() {
    // Conditions that share a column are joined where the column first came up. Pressing 財會/金融, 日班
    // and then 餐飲 gives dist=1&jobcat=2003000000,2006001000&workingHours=1.
    const values = new Map<JobColumn, JobOptionKey[]>();
    for (const entry of this.filteredConditions) {
      const column = conditionOf(entry.conditionKey)?.column;
      if (column) values.set(column, [...(values.get(column) ?? []), ...keysOf(entry)]);
    }
    return [...values].map(([column, keys]) => `${column}=${keys.join(',')}`).join('&');
  }

  /** A school without enough offers of its own gets those in catering, which students take most. */
  getAroundJobsQueryString(jobNos: readonly string[] = []) {
    if (jobNos.length >= specificConditionMinimumRequiredJobNosCount) return `jobNos=${jobNos.join(',')}`;
    // A new filter begins with the default distance, so the result is dist=1&jobcat=2006001000,
    // and the rider's own choices are not touched.
    const substitute = new JobFilter();
    for (const condition of conditions) {
      const catering = condition.options.find(({ text }) => text === CATERING);
      if (catering) substitute.setFilteredConditions(condition, catering.key);
    }
    return substitute.fetchMethodQueryString;
  }

  getPopularJobsQueryString(jobNos: readonly string[] = []) {
    // No minimum applies here: even one offer is asked for by its number.
    return jobNos.length ? `jobNos=${jobNos.join(',')}` : '';
  }

  /** Chooses an option, or takes it back. One too many throws, and nothing changes. */
  setFilteredConditions({ key: conditionKey, column }: Pick<JobCondition, 'key' | 'column'>, optionKey: JobOptionKey) {
    if (specificConditions.some(({ key }) => key === conditionKey)) {
      // A school's list stands alone, so all else goes first. Pressing it again puts the same
      // entry back and does not take it away.
      this.clearFilteredConditions();
      this.filteredConditions.push({ conditionKey, optionKeys: optionKey });
      return;
    }
    // Leaving a school's list does not bring the default distance back: 餐飲 pressed after it gives
    // only jobcat=2006001000.
    if (this.isFilteredAroundJobs || this.isFilteredPopularJobs) this.clearFilteredConditions();

    const isMultiple = this.isMultipleOptionsCondition(conditionKey);
    const entry = this.entryOf(conditionKey);
    if (!entry) {
      // No limit is asked for here. The two lists of work hold nine and five options, so the first
      // choice in one makes ten at most.
      this.filteredConditions.push({ conditionKey, optionKeys: isMultiple ? [optionKey] : optionKey });
      return;
    }
    const chosen = keysOf(entry);
    const isChosen = chosen.includes(optionKey);
    if (isChosen && chosen.length === 1) {
      // The last option of a required condition stays. Elsewhere the whole entry goes, so that no
      // column is left with an empty value in the query.
      if (!this.isRequireOptionsCondition(conditionKey)) {
        this.filteredConditions = this.filteredConditions.filter((other) => other !== entry);
      }
    } else if (!isMultiple) {
      entry.optionKeys = optionKey;
    } else if (isChosen) {
      entry.optionKeys = chosen.filter((key) => key !== optionKey);
    } else if (this.isOverOptionsKeysLimitByColumnAfterAddedOption(column)) {
      // Thrown before anything is written, and only for additions, so options can still be taken
      // back at the limit.
      throw new Error(errorMessages.OVER_THE_OPTIONS_LIMIT);
    } else {
      entry.optionKeys = [...chosen, optionKey];
    }
  }

  getConditionOptionsCount(column: JobColumn) {
    return this.filteredConditions
      .filter(({ conditionKey }) => conditionOf(conditionKey)?.column === column)
      .reduce((count, entry) => count + keysOf(entry).length, 0);
  }

  isOverOptionsKeysLimitByColumnAfterAddedOption(column?: JobColumn) {
    if (!column) return false;
    // A column without a limit gets infinity. The question is whether one more would be too many,
    // so ten chosen of ten already gives true.
    const { [column]: limit = Number.POSITIVE_INFINITY } = optionsLimitByColumn;
    return this.getConditionOptionsCount(column) >= limit;
  }

  existConditionOption({ key }: Pick<JobCondition, 'key'>, optionKey: JobOptionKey) {
    return this.isFilteredConditionsOptions(key, optionKey);
  }

  isFilteredConditionsOptions(conditionKey: string, optionKey: JobOptionKey) {
    const entry = this.entryOf(conditionKey);
    return entry !== undefined && keysOf(entry).includes(optionKey);
  }

  isFilteredCondition(conditionKey: string) {
    return this.entryOf(conditionKey) !== undefined;
  }

  isRequireOptionsCondition(conditionKey: string) {
    return conditionOf(conditionKey)?.isRequire ?? false;
  }

  isMultipleOptionsCondition(conditionKey: string) {
    return conditionOf(conditionKey)?.isMultiple ?? false;
  }

  hasFilteredWithoutSpecificCondition() {
    // School lists are not in conditions, so they do not count here.
    return this.keyword !== '' || this.filteredConditions.some(({ conditionKey }) => conditionOf(conditionKey));
  }

  resetFilteredConditions() {
    // Goes back to the default distance, while clearFilteredConditions leaves no entry. School and
    // department stay in both.
    this.keyword = '';
    this.filteredConditions = this.defaultFilterConditions;
  }

  clearFilteredConditions() {
    this.keyword = '';
    this.filteredConditions = [];
  }

  setFilteredKeyWord(keyword: string) {
    this.keyword = keyword;
  }

  /** Names are written without spaces, keywords often with them. */
  filterByKeyword(jobs: Job[]) {
    // A keyword of spaces alone becomes empty, and then the given list itself is returned, not a
    // copy.
    const keyword = this.keyword.replaceAll(' ', '');
    return keyword ? jobs.filter(({ name }) => name.includes(keyword)) : jobs;
  }

  private entryOf(conditionKey: string) {
    return this.filteredConditions.find((entry) => entry.conditionKey === conditionKey);
  }
}
