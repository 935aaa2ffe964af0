import type { Written } from '@/papers/expenses/expenseForm';
import { isSpending, isSumAlone } from '@/sentences/changes/spending';
import { takesAway } from '@/sentences/changes/takesAway';
import { plainRequest } from '@/sentences/plainRequest';
import { languagesOf } from '@/sentences/languages';
import { says } from '@/sentences/understand';
import { withPlainDigits } from '@/wording/plainDigits';

/** How sums begin or end in speech. Money of several countries, such as "pesos", is left open. */
const CURRENCIES = {
  EUR: ['€', 'eur', 'ユーロ', '유로', '欧', 'يورو'],
  USD: ['$', 'usd', 'dollar', 'dólar', 'bucks', 'ドル', '달러', '美', 'دولار'],
  GBP: ['£', 'gbp', 'pound', 'pfund', 'quid', 'libra', 'ポンド', '파운드', '英镑'],
  JPY: ['jpy', 'yen', '円', '엔', '日元', '日币', 'ين'],
  CNY: ['cny', 'rmb', 'yuan', '元', '块', '人民币', '위안', 'يوان'],
  KRW: ['₩', 'krw', 'won', '원', 'ウォン', '韩元'],
  CHF: ['chf', 'franc', 'franken', 'フラン', '프랑', '法郎'],
  THB: ['฿', 'thb', 'baht', 'バーツ', '바트', '泰铢'],
};

const MANY: Partial<Record<string, number>> = { 万: 10_000, 만: 10_000, 千: 1000, 천: 1000 };

const SUM = /(\p{Sc}?) ?(\d+(?:[.,]\d+)*) ?([万만千천]?) ?(?:de )?([^\d\s]*)/gu;

const currencyOf = (word: string) =>
  Object.entries(CURRENCIES).find(([, names]) => names.some((name) => word.startsWith(name)))?.[0];

/** "4.50" stays as it was said, for the form to read. */
function sumIn(request: string): Partial<Written> {
  const text = withPlainDigits(request).toLowerCase();
  const sums = [...text.matchAll(SUM)].map(([, sign = '', figure = '', many = '', word = '']) => ({
    amount: MANY[many] ? String(Number(figure.replace(',', '.')) * MANY[many]) : figure,
    currency: currencyOf(sign || word),
  }));
  // "On day 2 we paid 30 euros": the one with a currency is meant.
  return sums.find(({ currency }) => currency) ?? (sums.length === 1 ? sums[0]! : {});
}

/** What was paid for, or all that was said where no list knows it. */
function goodsIn(request: string): string {
  const { text, said } = plainRequest(request);
  const found = languagesOf(text)
    .map(({ list }) => list('goods').exec(text))
    .find(Boolean);
  return found ? said(found.index, found.index + found[0].length).trim() : request.trim();
}

const RIDE = new RegExp(
  'taxi|uber|cab|bus|m[eé]tro|subway|tram|tranvía|ferry|fähre|bahn|タクシー|バス|電車|地下鉄|' +
    '택시|버스|지하철|기차|打车|出租车|公交|地铁|تاكسي|أوبر|باص|مترو',
  'i',
);

function categoryOf(request: string, goods: string): Written['category'] {
  const { text } = plainRequest(request);
  if (RIDE.test(goods)) return 'transportation';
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
  return { ...sumIn(request), description, category: categoryOf(request, description) };
}
