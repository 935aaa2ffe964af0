import { tokensOf, type Token } from './tokens';

/** Groups of one to four words that a model says over and over when it hears noise. */
const LONGEST_GROUP = 4;

const isNumber = ({ key }: Token) => /^\p{N}+$/u.test(key);

function copiesAt(tokens: Token[], at: number, length: number): number {
  const same = (from: number) =>
    from + length <= tokens.length &&
    Array.from({ length }, (_, i) => tokens[at + i].key === tokens[from + i].key).every(Boolean);
  let copies = 1;
  while (same(at + copies * length)) copies++;
  return copies;
}

export interface Collapsed {
  text: string;
  /** Words left, and those of them that stood eight times or more. */
  tokens: number;
  loopTokens: number;
}

/** What stands four times in a row is said once. Numbers are left: a room can be "5 5 5 5". */
export function collapseRepeats(text: string): Collapsed {
  let tokens = tokensOf(text.trim());
  let loops = 0;
  for (let length = 1; length <= LONGEST_GROUP; length++) {
    const kept: Token[] = [];
    for (let at = 0; at < tokens.length;) {
      const group = tokens.slice(at, at + length);
      const copies =
        group.length < length || group.every(isNumber) ? 1 : copiesAt(tokens, at, length);
      if (copies <= 3) {
        kept.push(tokens[at++]);
        continue;
      }
      const last = tokens[at + copies * length - 1];
      kept.push(...group.slice(0, -1), { ...group[length - 1], space: last.space });
      if (copies >= 8) loops += length;
      at += copies * length;
    }
    tokens = kept;
  }
  return {
    text: tokens
      .map((token) => token.text + token.space)
      .join('')
      .trim(),
    tokens: tokens.length,
    loopTokens: Math.min(loops, tokens.length),
  };
}
