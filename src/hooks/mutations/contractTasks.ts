import { useCallback } from 'react';
import { nestApi } from '@/api/nestApi';
import { reloadContracts } from '@/hooks/queries/effectContract';
import { defineMutation, type MutationHandle } from './defineMutation';
import { usePayUnpaidUserContract } from './oldPlanBills';
import { orCodeError, replyOf } from './replies';

function useTasksAndPayment<Result>(useTasks: () => MutationHandle<Result>): MutationHandle<Result> {
  const tasks = useTasks();
  const { mutate: start, mutateAsync: startAsync } = tasks;
  const { mutate: pay, mutateAsync: payAsync, isLoading: isPaying } = usePayUnpaidUserContract();

  return {
    ...tasks,
    /** Both at once. */
    mutate: useCallback(() => {
      pay();
      start();
    }, [pay, start]),
    /** One after the other; failed tasks keep the payment from being made. */
    mutateAsync: useCallback(async () => {
      const result = await startAsync();
      await payAsync();
      return result;
    }, [payAsync, startAsync]),
    isLoading: isPaying || tasks.isLoading,
  };
}

/** Makes of a hook one whose calls pay the rider's open contract bills too. */
export function usePaySelfContractDecorator<Result>(hook: () => MutationHandle<Result>): () => MutationHandle<Result> {
  return useTasksAndPayment.bind<null, [() => MutationHandle<Result>], [], MutationHandle<Result>>(null, hook);
}

// biome-ignore lint/correctness/useHookAtTopLevel: it builds a hook and is none itself
export const useDoSelfContractTasks = usePaySelfContractDecorator(
  defineMutation({
    call: () => replyOf(nestApi.doSelfContractTasks(), orCodeError),
    onSettled: reloadContracts,
  }),
);
