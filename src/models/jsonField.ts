import { parseJsonText } from '@/utils/jsonText';

/** What a member holds that the service sends as JSON text, or already parsed. */
export function readJson<T extends object, Fallback extends T | null = T>(
  member: string | T | null | undefined,
  fallback: Fallback,
): T | Fallback {
  return typeof member === 'string' ? parseJsonText<T | Fallback>(member, fallback) : (member ?? fallback);
}

/**
 * Reader of one JSON-text member that parses each record's text once; a text that was replaced is parsed anew.
 * A member that the service sent already parsed is taken as it is. All readers share what comes back:
 * copy it before you change it.
 */
export function jsonField<T extends object>(fallback: T): (owner: object, text: string | T | null | undefined) => T;
export function jsonField<T extends object>(
  fallback: null,
): (owner: object, text: string | T | null | undefined) => T | null;
export function jsonField<T extends object>(fallback: T | null) {
  const parsed = new WeakMap<object, { text: unknown; value: T | null }>();
  return (owner: object, text: string | T | null | undefined) => {
    const known = parsed.get(owner);
    if (known && known.text === text) return known.value;
    const value = readJson<T, T | null>(text, fallback);
    parsed.set(owner, { text, value });
    return value;
  };
}
