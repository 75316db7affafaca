import { wait } from '@/utils/wait';

const RETRY_MS = 3000;

export type CodeOnDemand<Code> = {
  /** Once it has been loaded. */
  loaded: Code | null;
  /** Never rejects: the network may fail just when the code is wanted, and is asked again. */
  load: () => Promise<Code>;
};

/**
 * Large code that few pages need. In a browser it comes when it is first asked for; all that two pages simply import
 * would be loaded before the first picture.
 */
export function codeOnDemand<Code>(get: () => Promise<Code>): CodeOnDemand<Code> {
  let loading: Promise<Code> | null = null;
  const getUntilThere = (): Promise<Code> =>
    get().catch(async () => {
      await wait(RETRY_MS);
      return getUntilThere();
    });
  const code: CodeOnDemand<Code> = {
    loaded: null,
    load: () => {
      loading ??= getUntilThere().then((loaded) => {
        code.loaded = loaded;
        return loaded;
      });
      return loading;
    },
  };
  return code;
}
