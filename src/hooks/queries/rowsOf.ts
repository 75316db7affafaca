/** The rows of a reply. Where there are none the service may send no body at all, which arrives as an empty text. */
export async function rowsOf<Row>(request: Promise<{ data: Row[] | null }>): Promise<Row[]> {
  return (await request).data || [];
}
