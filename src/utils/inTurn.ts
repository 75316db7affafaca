/** Runs jobs one after the other, in the order in which they were given. A failed one doesn't hold up the next. */
export function inTurn() {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(job: () => Promise<Result>): Promise<Result> => {
    const run = last.then(job);
    last = run.catch(() => {});
    return run;
  };
}

/** Jobs of one name run one after the other, those of different names side by side. */
export function turnsByName() {
  const turns = new Map<string, ReturnType<typeof inTurn>>();
  return (name: string) => {
    const takeTurn = turns.get(name) ?? inTurn();
    turns.set(name, takeTurn);
    return takeTurn;
  };
}
