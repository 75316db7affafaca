import { isNumberOnly } from './phoneNumber';

/** One text per box: a digit, or nothing. */
export type Code = readonly string[];
/** `focus`: the box that the rider types into next; none when it stays. */
type Change = { code: Code; focus?: number };

/** Some keyboards send a Backspace of their own right after a digit. */
const IGNORED_BACKSPACE_MS = 100;

const put = (code: Code, index: number, digit: string) => code.map((old, box) => (box === index ? digit : old));

/** A key pressed in one of the boxes. null: nothing changes. */
export function afterKey(code: Code, box: number, key: string, msSinceLastKey: number): Change | null {
  if (key === 'Backspace') {
    if (msSinceLastKey <= IGNORED_BACKSPACE_MS) return null;
    if (code[box]) return { code: put(code, box, '') };
    return box > 0 ? { code: put(code, box - 1, ''), focus: box - 1 } : null;
  }
  if (key.length !== 1 || !isNumberOnly(key)) return null;
  return { code: put(code, box, key), ...(box + 1 < code.length && { focus: box + 1 }) };
}

/** A whole code that was pasted, or filled in by the system. Any other text has come by its keys already. */
export function afterText(code: Code, text: string): Change | null {
  if (text.length !== code.length || !isNumberOnly(text)) return null;
  return { code: [...text], focus: code.length - 1 };
}
