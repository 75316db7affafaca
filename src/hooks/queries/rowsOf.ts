import { ErrorRecord } from '@/api/errorRecord';

type Reply<Row> = Promise<{ data: Row[] | null }>;

/**
 * The rows of a reply that always has them, be it none. Anything else in their place, and a reply without a body, is no
 * answer: "no card" or "no plan" may not be read out of it. A row that is missing must not take the others with it.
 */
export async function rowsOf<Row>(request: Reply<Row>): Promise<Row[]> {
  const { data } = await request;
  if (!Array.isArray(data)) throw new ErrorRecord(data);
  return data.filter((row) => row !== null);
}

/** The rows of a reply without a body where there are none. That arrives as an empty text. */
export const rowsOrNone = <Row>(request: Reply<Row>): Promise<Row[]> =>
  rowsOf(request.then((reply) => ({ data: reply.data || [] })));
