import { aimOf } from '../../../src/sentences/aims/aimOf';
import { isMark, isStrange, isWhat, times, type Token } from './token';

export const says = (part: Token[], ...codes: string[]) =>
  part.some(({ is }) => codes.includes(is));
const only = (part: Token[], ...codes: string[]) => part.every(({ is }) => codes.includes(is));
const first = (part: Token[]) => part.find(({ is }) => is !== 'and' && is !== 'then')?.is ?? '';

/** What people ask for rather than about: "Are there cheaper restaurants?" */
const wishes = ['cheap', 'other', 'ease', 'indoors'];

/** "The castle near the hotel?", "Ramiro too expensive?" */
const isWondered = (part: Token[]) =>
  says(part, '??') &&
  !says(part, 'put', 'move', 'add', 'see', 'want', 'drop', 'other', 'cheap', 'turn', 'rather') &&
  part.some(({ is, case: own }) => is === 'place' && !own) &&
  (says(part, 'dear') || part.some((one) => one.case === 'near'));

/** "Is dinner at eight?", "Which day is the castle?" */
export const isQuestion = (part: Token[]) =>
  !says(part, 'can') &&
  // "… and go to the castle when the sun comes out"
  !(
    part[0]?.is === 'and' &&
    says(part, 'see', 'put', 'add', 'move', 'drop') &&
    !says(part, '??')
  ) &&
  !(says(part, 'busy') && !says(part, 'ask', '??')) &&
  (says(part, 'ask') ||
    isWondered(part) ||
    (['is', 'askFirst'].includes(
      first(says(part, '??') ? part.filter((one) => !isMark(one)) : part),
    ) &&
      !says(part, ...wishes)));

/** "After lunch, not in the morning" says nothing new. */
export const isContrast = (part: Token[]) =>
  only(
    part,
    'and',
    'then',
    'there',
    'we',
    'it',
    'no',
    'not',
    'part',
    'hour',
    'edge',
    'days',
    'put',
    'move',
    'add',
    'free',
    'rather',
  ) &&
  part.some(
    (one) => one.is === 'no' || one.is === 'not' || one.is === 'rather' || one.case === 'not',
  );

/** "At nine, not earlier" */
export const isLimit = (part: Token[]) =>
  says(part, 'no', 'not', 'only') &&
  only(part, 'and', 'but', 'no', 'not', 'earlier', 'later', 'only');

/** "Our tickets are for three, change it in the plan", where Chinese has no "it", and a mere "please" */
export const isRepeated = (part: Token[], last: Token[]) =>
  only(part, 'want') ||
  ((says(part, 'it') || (says(last, 'ticket') && last.some(({ is }) => times.includes(is)))) &&
    only(part, 'and', 'it', 'put', 'move', 'turn', 'want', 'can', '??'));

/** Only these ask for something by themselves. "Free on Friday" may as well be a question, or told. */
const asking =
  'put move add see want drop some no clear swap turn keep more less other rather busy dear late later earlier ticket undo can travel'.split(
    ' ',
  );
const likely = 0.5;

/** Whether a message that names things, and no more, sounds like a question or a story. */
export function isOnlyNamed(message: Token[], text: string): boolean {
  const isWhole = !says(message, ',', 'and', 'so', 'because', 'but', '.');
  if (!isWhole || says(message, ...asking)) return false;
  // "It's all too much"
  if (says(message, 'busy', 'dear') && !message.some(isWhat)) return false;
  const { aim, certainty } = aimOf(text);
  return certainty > likely && (aim === 'day' || aim === 'told');
}

/** "Ramen on Friday, not sushi" */
export const isOtherDish = (part: Token[], last: Token[]) =>
  says(last, 'dish') &&
  says(part, 'no', 'not', 'dish') &&
  only(part, 'and', 'no', 'not', 'dish') &&
  part.some((one) => one.is !== 'dish' || one.case === 'not');

const leavingOut = ['drop', 'no', 'not'];
/** "Not to Orvieto, we stay in Rome", "skip the castle, we'll see it another day" */
export const isInsteadOf = (part: Token[], last: Token[]) =>
  says(last, ...leavingOut) &&
  !part.some((one) => isWhat(one) && !one.case) &&
  ((says(part, 'town') && says(part, 'keep', 'see') && !says(part, 'days')) ||
    (says(part, 'anew') && !part.some(isMark)));

/** "No lunch on Wednesday, we'll eat at the castle" */
export const isElsewhere = (part: Token[], last: Token[]) =>
  says(last, ...leavingOut) &&
  says(last, 'meal', 'tables') &&
  part[0]!.is === 'we' &&
  (says(part, 'tables', 'meal', 'dish') || part.some(({ value }) => value === 'picnic')) &&
  !says(part, 'want', 'can', 'add', 'move', 'days', 'hour', ...leavingOut);

/** "Wow, what a lovely plan" may hold any word. */
export const isOnlyPraise = (message: Token[]) =>
  says(message, 'praise') && !says(message, ...asking, 'free', 'ease', 'begin', 'end', 'hour');

/** "No plans on Thursday afternoon, we want to sleep at the hotel" */
export const isOnlyRest = (part: Token[], last: Token[]) =>
  says(last, 'free', 'clear', 'no', 'not') &&
  last.some(({ is }) => is === 'part' || is === 'days') &&
  !last.some(isWhat) &&
  says(part, 'free', 'hotel', 'end') &&
  !part.some(isMark) &&
  !says(part, 'can', 'add', 'drop', 'put', 'keep', 'other', 'later', 'earlier');

const changed = ['other', 'turn', 'rather', 'good'];
const beside = 'it put can want not no correct more and all trip the ?? , .'.split(' ');
/** "Can you change it a bit?", "make it nicer": something shall be different, and nobody says what. */
export const isVague = (message: Token[]): boolean =>
  says(message, ...changed) &&
  (only(message, ...changed, ...beside) ||
    // "It's not quite right, can you change it a bit?"
    (says(message, 'turn', 'other') && only(message, ...changed, ...beside, 'we', 'is', 'praise')));

const actions = 'want rather see move add drop no clear swap turn more other'.split(' ');
const reasons = 'we they is because praise tell flight'.split(' ');
export const wishing = 'want add move drop clear swap turn can'.split(' ');
/** "It's prettier all lit up" may hold any word, and "we want to see the Zorblat" may not. */
const isReason = (part: Token[], isBeside: boolean) =>
  reasons.includes(first(part)) &&
  (!says(part, ...wishing) || (isBeside && says(part, 'not') && !says(part, 'can'))) &&
  (isBeside || !says(part, 'see'));

/** "The palace in the afternoon, we want to go shopping in the morning": nobody needs a plan for that. */
const isOwnTime = (part: Token[], last: Token[]) =>
  last.some(isWhat) &&
  says(part, 'want') &&
  says(part, 'part') &&
  !says(part, 'add', 'put') &&
  part.some(({ is, value }) => is === 'kind' && value === 'shopping');

/** "Keep Monday free, we want to go shopping", "dinner earlier, we want to see a show": what for. */
export const isPurpose = (part: Token[], last: Token[]) =>
  isOwnTime(part, last) ||
  ((says(last, 'free', 'earlier', 'later', 'begin', 'end') ||
    last.some((one) => one.is === 'hour' && one.case === 'from') ||
    (says(last, 'no', 'not') && says(last, 'all', 'stops'))) &&
    (says(part, 'want', 'they', 'we') ||
      (says(last, 'free') && only(part, 'only', 'see', 'kind'))) &&
    part[0]!.is !== 'and' &&
    !says(part, 'can', 'drop', 'days', 'hour', 'meal') &&
    // "Finish earlier, we're going to a musical tonight"
    (!says(part, 'part') || (part[0]!.is === 'we' && !says(part, 'want'))) &&
    (!says(part, 'add') || (says(last, 'free') && says(part, 'want'))));

const commands = 'move add drop swap turn clear'.split(' ');
const telling = 'praise tell ticket is so because leave'.split(' ');

/** "We'll grab a sandwich" tells why; "we'd like to see the Zorblat" asks for something. */
export function isAside(part: Token[], next: Token[] | undefined, isBeside = false): boolean {
  if (says(part, 'if', 'or')) return false;
  // "Put the park last …" asks for something, whatever else it says.
  if (commands.includes(part[0]!.is) && part.some(isMark) && !says(part, '??')) return false;
  const isScope = only(part, 'and', 'days', 'town', 'elsewhere', 'part', '??');
  // "The kids want to throw a coin in the fountain, do it at night"
  const isWish = first(part) === 'they' && part.some(isWhat) && !!next && !next.some(isWhat);
  if (part.some(isStrange) && isWish) return true;
  if (part.some(isStrange) && says(part, 'want', 'add') && !isReason(part, isBeside))
    return first(part) === 'because' || says(part, 'so');
  const isOurs = says(part, 'we', 'they') && !says(part, ...actions);
  // "The cathedral isn't that thrilling, lose it"
  const isTold = !part.some(isStrange) || says(part, 'is', 'not');
  const isMeant = !!next && says(next, 'it') && part.some(isWhat) && isTold;
  const isTravel = says(part, 'travel') && !says(part, 'date');
  return (
    isScope || isOurs || isReason(part, isBeside) || isMeant || isTravel || says(part, ...telling)
  );
}
