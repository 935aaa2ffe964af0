import type { Meal } from '../order';
import { ends, says, type Token } from '../token';
import { whatsOf } from './whatsOf';
import { hourAt, mealAt } from './when';
import { hourOf, partOf, type Making } from './wishMarks';

/** "Another place for lunch every day", and not "my boss eats there every day, so another place" */
function isEachDay(message: Token[]): boolean {
  const at = message.findIndex(({ is }) => is === 'each');
  const isEnd = ({ is }: Token) => ends.includes(is);
  const from = message.findLastIndex((one, index) => index < at && isEnd(one)) + 1;
  const to = message.findIndex((one, index) => index > at && isEnd(one));
  return at >= 0 && says(message.slice(from, to < 0 ? undefined : to), 'other');
}

/** Another table, as it is wanted. */
export const eatOrder: Making = (wish, days, told) => {
  const named = whatsOf(wish.has.instead, told, { on: days });
  const hour = hourOf(wish, 'at', told);
  const like = (['cheap', 'good', 'other'] as const).find((one) => wish.is.includes(one));
  const dish = (wish.has.what ?? []).flatMap((step) => {
    const { is, value, said } = (typeof step === 'number' && told.message[step]) || {};
    return is === 'dish' ? [value as string] : said ? [said] : [];
  })[0];
  const own = (wish.has.what ?? []).find((step) => step === 'lunch' || step === 'dinner') as Meal;
  const part = partOf(wish);
  const usual = part ? (part === 'evening' ? 'dinner' : 'lunch') : hour && mealAt(hour);
  const meal = own ?? usual;
  const isOfAll = !days && !named.length && !dish && like !== 'cheap' && isEachDay(told.message);
  return {
    do: 'eat',
    days: isOfAll ? [...told.plan.days.keys()] : days,
    like: dish ?? like ?? 'other',
    ...(meal && { meal }),
    ...(hour && { at: hourAt(hour, meal ?? 'dinner') }),
    ...(named.length && { instead: named }),
  };
};
