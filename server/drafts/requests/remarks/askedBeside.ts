import type { Read } from '../../orders/order';
import { planSeen } from '../../orders/planSeen';
import { beginsWith, type Topic } from '../../orders/questionTopics';
import { read } from '../../orders/read';
import { says } from '../../orders/token';
import { isAsked, piecesOf } from '../wishes/besideQuestions';
import { answerTo } from './answerTo';
import type { Reply } from './offer';
import { askedApart, heard, questionIn, type Remark } from './questionIn';

/** What several answers say, and what the last one proposes. */
export function joined(replies: Reply[]): Reply {
  const textOf = (reply: Reply) => (typeof reply === 'string' ? reply : reply.reply);
  const reply = [...new Set(replies.flatMap((one) => textOf(one).split('\n')))].join('\n');
  const last = replies.at(-1)!;
  return typeof last === 'string' ? reply : { ...last, reply };
}

/** What can be asked beside a wish. */
const beside: Topic[] = [
  'booking',
  'tickets',
  'price',
  'open',
  'late',
  'way',
  'climb',
  'length',
  'crowds',
  'children',
  'worth',
  'clothes',
  'weather',
  'sunset',
  'luggage',
  'cards',
  'tipping',
  'trainTickets',
  'advice',
];

/** "The tower at sunset, please. And do we have to book?": the answer to that, when the rest is done. */
export function askedBeside(remark: Remark, wanted: Read): Reply | null {
  const { plan, today, language, text } = remark;
  const seen = planSeen(plan.days, today);
  const isOnlyToKnow = (part: string) => {
    const found = read(part, seen, language);
    return 'orders' in found && !found.orders.length;
  };
  const pieces = piecesOf(text, language).filter(
    (piece) =>
      isAsked(piece, language) &&
      // "Quita el museo, hay mucha cola"
      (/[?？؟]/.test(piece) || !beginsWith(piece, 'telling', language)),
  );
  const asked = askedApart(remark, pieces).filter((part) => {
    const { is, tokens } = heard({ ...remark, text: part });
    // "Is there a smaller museum you'd recommend?" is the wish.
    const isWish = is('worth') && tokens.some((one) => one.is === 'kind' && !one.isThe);
    const isOther = part === text || isWish || says(tokens, 'instead', 'rather', 'other');
    return !isOther && beside.some(is) && isOnlyToKnow(part);
  });
  const known = asked.flatMap((part) => answerTo(questionIn(remark, wanted, [part])) ?? []);
  return known.length ? joined(known) : null;
}
