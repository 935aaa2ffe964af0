import { parseCandidate } from './readText';

const MAX_NAME_LENGTH = 120;
const SAYS_SOMETHING = /[^\s\d.,;:+\-\u00b0'"/\\()[\]{}!?#&=*@%_|<>~^`$]/;

/** A text as the name of a place, or null when it is none: a location, say, or a whole letter. */
export function cleanName(text: string | null | undefined): string | null {
  const name = text?.replace(/\s+/g, ' ').trim() ?? '';
  const isName =
    name.length <= MAX_NAME_LENGTH && SAYS_SOMETHING.test(name) && !parseCandidate(name, null);
  return isName ? name : null;
}

export const linesOf = (text: string): string[] =>
  text
    .split(/\r?\n/)
    .map((line) => line.trim())
    .filter(Boolean);

/** The name that stands above a location. "Location:" is none. */
export const labelLine = (lines: string[]): string | null =>
  cleanName(lines.find((line) => !line.endsWith(':')));
