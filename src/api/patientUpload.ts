import { AxiosError, type AxiosRequestConfig } from 'axios';

const STALL_MS = 60_000;

type Watched = Required<Pick<AxiosRequestConfig, 'timeout' | 'signal' | 'onUploadProgress' | 'onDownloadProgress'>>;

/** For files on a weak line: sending them may take long, but not stand still for a minute. */
export async function uploadPatiently<Reply>(send: (watched: Watched) => Promise<Reply>): Promise<Reply> {
  const stalled = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const keepWaiting = () => {
    clearTimeout(timer);
    timer = setTimeout(() => stalled.abort(), STALL_MS);
  };
  keepWaiting();
  try {
    return await send({
      timeout: 0,
      signal: stalled.signal,
      onUploadProgress: keepWaiting,
      onDownloadProgress: keepWaiting,
    });
  } catch (error) {
    if (!stalled.signal.aborted) throw error;
    // Whoever hears of it takes it for what it is.
    const timeout = { message: `timeout of ${STALL_MS}ms exceeded`, code: AxiosError.ECONNABORTED };
    throw Object.assign(error as object, timeout);
  } finally {
    clearTimeout(timer);
  }
}
