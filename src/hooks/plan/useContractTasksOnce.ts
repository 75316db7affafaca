import { useEffect, useRef } from 'react';
import { useDoSelfContractTasks } from '@/hooks/mutations/machineContractMutationHooks';

/**
 * Has the service do what is due on the rider's contracts, which charges unpaid plan bills: once a visit. Answers
 * whether it is still at it. Failures have been shown by then, and the page lives on with what it has.
 */
export function useContractTasksOnce() {
  const { mutate, isLoading } = useDoSelfContractTasks();
  const isStarted = useRef(false);
  useEffect(() => {
    // Development runs effects twice.
    if (isStarted.current) return;
    isStarted.current = true;
    mutate();
  }, [mutate]);
  return isLoading;
}
