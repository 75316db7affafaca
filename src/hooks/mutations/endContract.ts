import { ErrorRecord, refusalCode, UNHANDLED } from '@/api/errorRecord';
import { nestApi } from '@/api/nestApi';
import { isEnded, useUserContracts } from '@/hooks/queries/plans';
import type { TerminationOptions } from '@/models/records/contract';
import { replyOf } from './replies';

/** Why a chain went no further than its first contract. `error`: the service's code; `UNHANDLED` where it gave none. */
export type ContractKept = { error: string; isContractKept: true };

export const isContractKept = (reason: unknown): reason is ContractKept =>
  (reason as Partial<ContractKept> | null | undefined)?.isContractKept === true;

/** Whether the service has ended it. Null: it doesn't say. */
export async function hasEnded(userContractId: number) {
  const owned = await useUserContracts.fetchAfresh().catch(() => null);
  const record = owned?.find(({ id }) => id === userContractId);
  return record ? isEnded(record) : null;
}

/**
 * Ends a contract, once: an ended one answers a second ending with an error, and an ending without an answer may have
 * been done. So after any failure the contract itself tells. Part of a write, which asks for its rider afterwards.
 * Where the contract surely stands, the error's `data` is a `ContractKept`.
 */
export async function endContract(userContractId: number, options: TerminationOptions) {
  try {
    const reply = await replyOf(nestApi.terminationUserContract(userContractId, options));
    if (!reply?.terminatedUserContract) throw new ErrorRecord(reply?.error ?? '');
  } catch (error) {
    const isOver = await hasEnded(userContractId);
    if (isOver) return;
    const code = refusalCode(error);
    // Neither a refusal nor a contract that can be read: nobody knows.
    if (isOver === null && code === null) throw error;
    const kept: ContractKept = { error: code ?? UNHANDLED, isContractKept: true };
    // A refusal is told by the record itself: whoever follows a cause would find no more than its code.
    throw new ErrorRecord(kept, code === null ? { cause: error } : undefined);
  }
}
