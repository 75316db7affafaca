import type { Refund } from '@/hooks/mutations/refundLeft';
import { Contract } from '@/models/contract';
import type { UserRidePlan } from '@/models/ridePlan';
import type { UserContract } from '@/models/userContract';
import { DateClass } from '@/utils/date';

/** The contract that is to be refunded, as it is before. */
export type Refunded = {
  accountId: number | null;
  running: UserContract;
  activated: UserRidePlan | null;
  /** That of the next contract. */
  nextId: number | null | undefined;
};

/** "YYYY-MM-DD HH:mm:ss" */
const momentOf = (date: Date) => (Number.isNaN(date.getTime()) ? '' : new DateClass(date).YMDHms.replaceAll('/', '-'));

/** What the service and the staff get to know. */
export function refundRequestOf({ accountId, running, activated, nextId }: Refunded): Refund {
  const id = running.id as number; // The running contract is a bought one, which has its id.
  const cardTitle = activated?.ridePlan.detailsObject.cardBanner?.title;
  const { contractInstallment, contract, createdAt } = running;
  const lines = [
    `用戶 ID： ${accountId}`,
    `申請時間點：${momentOf(new Date())}`,
    `方案時間點：${momentOf(createdAt)}`,
    '有沒有騎乘紀錄：無',
    // The same in every ticket for this contract: staff see that it is one request.
    `申請編號：R-${id}`,
  ];
  return {
    id: String(id),
    userContractIds: [id, nextId].filter((one) => one != null),
    ticket: {
      subject: '方案七日退款申請',
      description: `${lines.map((line) => `\n${' '.repeat(10)}${line}`).join('')}\n${' '.repeat(8)}`,
    },
    notice: {
      id,
      contractTitle: activated
        ? Contract.getShowName(activated.ridePlan, contractInstallment, contract.nickname, {
            prefixText: cardTitle ? `【${cardTitle}】` : '',
          })
        : contract.nickname,
    },
  };
}
