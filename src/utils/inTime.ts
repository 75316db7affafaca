type Limit<Value> = {
  ms: number;
  /** What the wait then fails with. */
  error: () => unknown;
  /** An answer that comes all the same. */
  onLate?: (value: Value) => void;
};

/** Waits for an answer, but no longer than that. */
export function inTime<Value>(answer: Promise<Value>, { ms, error, onLate }: Limit<Value>): Promise<Value> {
  return new Promise((resolve, reject) => {
    let isOver = false;
    const timer = setTimeout(() => {
      isOver = true;
      reject(error());
    }, ms);
    answer.then(
      (value) => {
        clearTimeout(timer);
        if (isOver) onLate?.(value);
        else resolve(value);
      },
      (reason) => {
        clearTimeout(timer);
        reject(reason);
      },
    );
  });
}
