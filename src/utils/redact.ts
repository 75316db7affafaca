const GONE = '[redacted]';

/** Fields that open doors, name people, tell where they are or lead to photos of their papers, wherever they turn up. */
const SECRET_FIELD =
  /token|prime|password|secret|authorization|cookie|^(verification)?code$|^otp$|e-?mail|mobile|phone|^username$|^(lat|long)itude$|^pictureData$|^file$|^uploadImageId$/i;

/** Calls whose whole body is about who the rider is. */
const PERSONAL_CALL =
  /sign-in-with|verif|update-user-profile|mobile-number|keep-login|accounts\/auth|self-send-email|account-apply/i;

const PATTERNS: [RegExp, string][] = [
  [/(\/accounts\/auth\/)[^/?#\s"]+/g, `$1${GONE}`],
  [/((?:token|(?:lat|long)itude)=)[^&#\s"]+/gi, `$1${GONE}`],
  // Written plainly or escaped for an address.
  [/[\w.+%-]+(?:@|%40)[\w-]+(?:\.[\w-]+)+/gi, GONE],
  [/(?<!\d)(?:(?:\+|%2B)?886-?|0)9\d{2}-?\d{3}-?\d{3}(?!\d)/gi, GONE],
];

const JSON_TEXT = /^\s*[{[]/;

function redactText(text: string): string {
  if (JSON_TEXT.test(text)) {
    try {
      return JSON.stringify(redact(JSON.parse(text)));
    } catch {
      // It only looks like JSON, or has been cut off.
    }
  }
  return PATTERNS.reduce((rest, [pattern, mark]) => rest.replace(pattern, mark), text);
}

/** A copy that may leave the device: no tokens, codes, e-mail addresses, phone numbers or positions. All else stays. */
export function redact<T>(value: T, seen = new WeakSet<object>()): T {
  if (typeof value === 'string') return redactText(value) as T;
  if (typeof value !== 'object' || value === null) return value;
  if (seen.has(value)) return '[circular]' as T;
  seen.add(value);
  if (Array.isArray(value)) return value.map((item) => redact(item, seen)) as T;
  const copy: Record<string, unknown> = {};
  for (const [field, content] of Object.entries(value)) {
    // Replies carry some of them as records, as {token: {id}}; flags such as `emailVerified` may stay.
    const isSecret = SECRET_FIELD.test(field) && content != null && typeof content !== 'boolean';
    copy[field] = isSecret ? GONE : redact(content, seen);
  }
  return copy as T;
}

type FailedRequest = { url: string; method: string; data: string };

/** A failed request for a report: where it went and what it said, without what it must not say. */
export function redactRequest({ url, method, data }: FailedRequest): FailedRequest {
  return { url: redactText(url), method, data: PERSONAL_CALL.test(url) ? GONE : redact(data) };
}
