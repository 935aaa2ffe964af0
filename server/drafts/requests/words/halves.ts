import { askedAt, asks } from './changeWords';
import { partsOf } from './readRequests';

/** What a request takes away, and what it wants in its place; plain. */
export interface Halves {
  old: string;
  next: string;
}

/** "A garden rather than the museum", "lieber ein Garten als das Museum" */
const than = / (?:than|als|plutot que|antes que) /;
/** "Instead of the museum, a garden", "statt des Museums einen Garten" */
const nextOne =
  /[,،、，]| (?=(?:an?|another|some|something|lieber|bitte|eine?n?|etwas|une?|una|algo|otr[oa]|plutot|mejor|اضف|ضع|نريد|اريد) )/;
/** "The museum for a garden", "박물관 대신 정원" */
const turn = new RegExp(
  [
    ' (?:with|for|to|into|and|by|durch|gegen|und|par|contre|et|por|con|y|الي) ',
    ' (?:و|ب)(?=\\p{L}{3})',
    '[,،、，]',
    '(?:替换|更换|调换|改|换)[成为]?',
    '(?:の代わりに?|じゃなくて?|ではなく|外して|やめて)|(?<=を)',
    ' ?(?:대신에?|말고|빼고)|(?<=\\p{L}[을를]) ',
  ].join('|'),
  'u',
);

function cut(text: string, at: RegExp): [string, string] {
  const found = at.exec(text);
  return found
    ? [text.slice(0, found.index), text.slice(found.index + found[0].length)]
    : [text, ''];
}

/** "I'd rather see a temple than the museum" */
export const prefers = (plain: string) => asks(plain, 'wish') && than.test(plain);

/** Both halves of a request to replace something, whichever comes first. */
export function halvesOf(plain: string): Halves {
  const parts = partsOf(plain);
  const gone = parts.findIndex((part) => asks(part, 'remove') && !asks(part, 'instead'));
  const rest = parts.filter((_, at) => at !== gone).join(' ');
  // "Skip the castle and do the tower instead"
  if (gone >= 0 && parts.length === 2 && asks(rest, 'instead', 'wish'))
    return { old: parts[gone]!, next: rest };
  const from = askedAt(plain, 'insteadOf');
  if (from === 0) {
    const [old, next] = cut(plain, nextOne);
    return { old, next };
  }
  if (from > 0) return { old: plain.slice(from), next: plain.slice(0, from) };
  const [preferred, other] = cut(plain, than);
  if (other) return { old: other, next: preferred };
  const [old, next] = cut(plain, turn);
  return { old, next };
}
