import { aimOf } from '../../../src/sentences/aims/aimOf';
import { isStrange, isWhat, type Token } from './token';

export const says = (part: Token[], ...codes: string[]) =>
  part.some(({ is }) => codes.includes(is));
const only = (part: Token[], ...codes: string[]) => part.every(({ is }) => codes.includes(is));
const first = (part: Token[]) => part.find(({ is }) => is !== 'and')?.is ?? '';

/** What people ask for rather than about: "Are there cheaper restaurants?" */
const wishes = ['cheap', 'other', 'ease', 'indoors'];

/** "Is dinner at eight?", "Which day is the castle?" */
export const isQuestion = (part: Token[]) =>
  !says(part, 'can') &&
  (says(part, 'ask') || (['is', 'askFirst'].includes(first(part)) && !says(part, ...wishes)));

/** "After lunch, not in the morning" says nothing new. */
export const isContrast = (part: Token[]) =>
  only(part, 'and', 'no', 'not', 'part', 'hour', 'days', 'put', 'move', 'add', 'free', 'rather') &&
  part.some(
    (one) => one.is === 'no' || one.is === 'not' || one.is === 'rather' || one.case === 'not',
  );

/** "Our tickets are for three, change it in the plan" */
export const isRepeated = (part: Token[]) =>
  says(part, 'it') && only(part, 'and', 'it', 'put', 'move', 'turn', 'want', 'can', '??');

/** Only these ask for something by themselves. "Free on Friday" may as well be a question, or told. */
const asking =
  'put move add see want drop some no clear swap turn keep more less other rather busy dear later earlier ticket undo can travel'.split(
    ' ',
  );
const likely = 0.5;

/** Whether a message that names things, and no more, sounds like a question or a story. */
export function isOnlyNamed(message: Token[], text: string): boolean {
  const isWhole = !says(message, ',', 'and', 'so', 'because', 'but', '.');
  if (!isWhole || says(message, ...asking)) return false;
  const { aim, certainty } = aimOf(text);
  return certainty > likely && (aim === 'day' || aim === 'told');
}

const actions = 'want rather see move add drop no clear swap turn more other'.split(' ');
const telling = 'praise tell ticket is so because'.split(' ');

/** "We'll grab a sandwich" tells why; "we'd like to see the Zorblat" asks for something. */
export function isAside(part: Token[], next: Token[] | undefined): boolean {
  if (says(part, 'if', 'or')) return false;
  const isScope = only(part, 'and', 'days', 'town', 'part');
  if (part.some(isStrange) && says(part, 'want', 'add')) return false;
  const isOurs = says(part, 'we', 'they') && !says(part, ...actions);
  const isMeant = !!next && says(next, 'it') && part.some(isWhat) && !part.some(isStrange);
  const isTravel = says(part, 'travel') && !says(part, 'date');
  return isScope || isOurs || isMeant || isTravel || says(part, ...telling);
}
