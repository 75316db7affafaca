import './cleanUp';
import { act, renderHook } from '@testing-library/react-native';
import type { MutationHandle } from '@/hooks/mutations/defineMutation';
import { passMeanwhile, withinTest } from './time';

/** One call of a hook, and how it ended. */
export async function runMutation<Result, Variables>(
  useHook: () => MutationHandle<Result, Variables>,
  variables: NoInfer<Variables>,
) {
  const { result, unmount } = renderHook(() => useHook());
  let outcome: { value?: Result; error?: Error & { data?: unknown } } = {};
  await act(async () => {
    outcome = await withinTest(
      result.current.mutateAsync(variables).then(
        (value) => ({ value }),
        (error) => ({ error }),
      ),
    );
  });
  unmount();
  return outcome;
}

/** Runs a write while jest's own clock goes on until it has ended: a lost answer is looked for during some seconds. */
export async function runMutationToEnd<Result, Variables>(
  useHook: () => MutationHandle<Result, Variables>,
  variables: NoInfer<Variables>,
) {
  let isOver = false;
  const outcome = runMutation(useHook, variables).finally(() => {
    isOver = true;
  });
  while (!isOver) await passMeanwhile(500);
  return outcome;
}
