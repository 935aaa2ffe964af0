import { isNumericCell } from '@/assistant/words/translateTableRow';

const SEPARATOR = /\||\t|\s{2,}/;

/** The cells of a row: "Coffee 3.50" has two. Null for a text that is no row. */
export function splitTableRow(text: string): string[] | null {
  const row = text.trim();
  if (SEPARATOR.test(row)) {
    const cells = row
      .split(SEPARATOR)
      .map((cell) => cell.trim())
      .filter(Boolean);
    return cells.length > 1 ? cells : null;
  }
  const words = row.split(/\s/);
  let names = words.length;
  while (names > 1 && isNumericCell(words[names - 1])) names--;
  const name = words.slice(0, names).join(' ');
  const numbers = words.slice(names);
  // "Room 5" is a name, not a row.
  const isName = numbers.length === 1 && /^\d+$/.test(numbers[0]);
  return numbers.length && !isName && /\p{L}/u.test(name) ? [name, ...numbers] : null;
}

const MIN_ROWS = 3;
const MOST = 0.6;

/** Whether most lines are rows, and most rows have as many cells. */
export function looksLikeTable(lines: readonly { text: string }[]): boolean {
  const counts = lines.flatMap(({ text }) => splitTableRow(text)?.length ?? []);
  if (counts.length < MIN_ROWS || counts.length < MOST * lines.length) return false;
  const alike = counts.map((count) => counts.filter((other) => other === count).length);
  return Math.max(...alike) >= MOST * counts.length;
}
