/**
 * Reads one of the service's JSON-text fields. An empty, missing or broken text gives the fallback,
 * and so does the text "null".
 */
export function parseJsonText<T>(text: unknown, fallback: T): T {
  if (typeof text !== 'string' || text === '') return fallback;
  try {
    return (JSON.parse(text) as T | null) ?? fallback;
  } catch {
    // A broken row must not take a screen down with it; it counts as empty.
    return fallback;
  }
}
