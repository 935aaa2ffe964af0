import { languagesOf } from '../languages';
import { NAMED_MONEY } from '../marks';
import { markFigures, markMoney } from './money';

/** Longer requests say what the money is for. */
const LONGEST_NOTE = 60;

const says = (text: string, ...names: string[]) =>
  languagesOf(text).some(({ list }) => names.some((name) => list(name).test(text)));

/** "We paid 30 for the taxi", "add 20 euros for ice cream". */
export function isSpending(request: string): boolean {
  const text = markMoney(request);
  return (says(text, 'noted') || says(markFigures(request), 'paid')) && !says(text, 'noSpending');
}

/** "Ice cream 4.50", where no rule knows what is asked for. */
export function isSumAlone(request: string): boolean {
  if (request.length > LONGEST_NOTE || request.includes('?')) return false;
  const text = markMoney(request);
  const isOne = text.split(NAMED_MONEY).length === 2;
  return isOne && !says(text, 'noSpending', 'moreThanSpent', 'asking');
}
