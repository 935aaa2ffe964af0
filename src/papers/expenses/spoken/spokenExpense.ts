import { isSpending, isSumAlone } from '@/sentences/changes/spending';
import { takesAway } from '@/sentences/changes/takesAway';
import { anyPhrase } from '@/sentences/phrases';
import { plainRequest } from '@/sentences/plainRequest';
import { languagesOf } from '@/sentences/languages';
import { says } from '@/sentences/understand';

import type { Written } from '../expenseForm';
import { spokenSum } from './spokenExpenseSum';

/** "お昼に2400円", "모자에 2만원": what it went to stands before the sum, with its particle. */
const BEFORE_SUM = /(?:^|[\s、。])([^\s\d、。]+?)(?:に|で|에서?)\s*(?=\d)/u;

/** What was paid for, or all that was said where no list knows it. */
function goodsIn(request: string): string {
  const { text, said } = plainRequest(request);
  const found = languagesOf(text)
    .map(({ list }) => list('goods').exec(text))
    .find(Boolean);
  if (found) return said(found.index, found.index + found[0].length).trim();
  return BEFORE_SUM.exec(request)?.[1] ?? request.trim();
}

const RIDE = anyPhrase([
  '(taxi+|uber|cab|cabs|bus|buses|busticket+|autobus|metro|subway|tram|tranvía|ferry|fähre|+bahn|bahn)',
  '(タクシー|バス|電車|地下鉄|택시|버스|지하철|기차|打车|出租车|公交|地铁)',
  '(تاكسي|أوبر|باص|مترو)',
]);

function categoryOf(request: string, goods: string): Written['category'] {
  const { text } = plainRequest(request);
  if (RIDE.test(plainRequest(goods).text)) return 'transportation';
  if (['mealName', 'eatery', 'food'].some((list) => says(list, text))) return 'food';
  return (['hotel', 'flight'] as const).find((list) => says(list, text)) ?? 'other';
}

/** Whether somebody tells what was paid, to have it noted or taken away. */
export const tellsExpense = (request: string): boolean =>
  isSpending(request) || isSumAlone(request);

/** What an expense that was told fills in of its form: "I spent 15 euros on a taxi". */
export function spokenExpense(request: string): Partial<Written> | undefined {
  if (!tellsExpense(request) || takesAway(request)) return undefined;
  const description = goodsIn(request);
  return { ...spokenSum(request), description, category: categoryOf(request, description) };
}
