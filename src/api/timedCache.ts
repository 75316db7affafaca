const DEFAULT_MS = 10_000;

/** Serves a call's result again for a while, apart for each list of arguments. Calls in flight are not shared. */
export class ApiQueryCacheProxy<Args extends unknown[], Result> {
  readonly cacheResult: Record<string, Result> = {};
  readonly lastCacheTime: Record<string, number> = {};

  constructor(
    readonly apiQuery: (...args: Args) => Promise<Result>,
    readonly options: {
      cacheTime?: number;
      /** Whether callers can do something with the result; one that is useless is asked for again the next time. */
      isUsable?: (result: Result) => boolean;
    } = {},
  ) {}

  get cacheTime() {
    return this.options.cacheTime || DEFAULT_MS;
  }

  get cachedApiQuery() {
    return (...args: Args) => this.executeCacheApiQuery(...args);
  }

  getCache(args: Args): Result | undefined {
    return this.cacheResult[JSON.stringify(args)];
  }

  getIsCacheExpired(args: Args) {
    return Date.now() - (this.lastCacheTime[JSON.stringify(args)] ?? 0) > this.cacheTime;
  }

  async executeCacheApiQuery(...args: Args): Promise<Result> {
    const known = this.getCache(args);
    return known && !this.getIsCacheExpired(args) ? known : this.renew(...args);
  }

  /** Asks the service, whatever is kept: that serves others meanwhile. */
  async renew(...args: Args): Promise<Result> {
    const result = await this.apiQuery(...args);
    if (this.options.isUsable?.(result) === false) return result;
    const key = JSON.stringify(args);
    this.cacheResult[key] = result;
    this.lastCacheTime[key] = Date.now();
    return result;
  }
}
