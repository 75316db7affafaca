import { ErrorRecord } from '@/api/errorRecord';

/**
 * The rows of a reply. Where there are none the service may send no body at all, which arrives as an empty text.
 * Anything else in their place is a refusal, though it came as a success: it doesn't say that there are none. A row
 * that is missing must not take the others with it.
 */
export async function rowsOf<Row>(request: Promise<{ data: Row[] | null }>): Promise<Row[]> {
  const { data } = await request;
  if (data && !Array.isArray(data)) throw new ErrorRecord(data);
  return (data || []).filter((row) => row !== null);
}
