import { inDollars, type AnyCurrency } from '../guide/money';
import currencies from './currencyWords.json';

const codes = Object.keys(currencies) as AnyCurrency[];

const thousands = 'k|mil|mille|thousand|tausend|千|천|الف';
const tenThousands = '万|萬|만';
const unit = Object.values(currencies).join('|');
/** "4 000", "4'000" and "4.000" */
const amount = `(?<!\\d)(\\d{1,3}(?:[ '٬]\\d{3}){1,3}(?!\\d)|\\d[\\d.,]{0,14})(?: ?(${thousands}|${tenThousands})(?!\\p{Script=Latin}))?`;
const money = new RegExp(
  `(?:(?<!\\p{Script=Latin})(${unit}) ?${amount}|${amount} ?(?:d[e'] ?)?(${unit})(?!\\p{Script=Latin}))`,
  'u',
);
const perDay =
  /^ ?(?:(?:per|a|am|pro|par|por|al|\/) ?(?:day|tag|jour|dia)|في اليوم|يوميا)(?!\p{L})/u;
const perPerson =
  /^ ?(?:(?:and|und|et|y|,) )?(?:(?:per|a|pro|par|por|\/)? ?(?:person|head|personne|tete|persona|cabeza|kopf|nase)|p\. ?p\.|each|chacune?|cada un[oa]|لكل شخص|للشخص)(?!\p{L})/u;
const eachDay = /(?:每天|一天|1日|一日|하루) ?$/;
const eachPerson = /(?:每人|人均|1人|一人|1인당|인당) ?$/;

/** What was pasted tells what something has cost, not what there is to spend. */
const isBill = new RegExp(
  [
    '\\b(?:invoice|receipt|subtotal|amount due|factura|facture|recu|rechnung|quittung|mwst)\\b',
    '发票|收据|账单|領収書|請求書|영수증|청구서|فاتورة|ايصال',
  ].join('|'),
  'u',
);
/** "The hotel costs", "wir haben schon bezahlt": that money is gone. */
const spent = new RegExp(
  [
    '(?<!\\p{L})(?:paid|costs|cost us|costing|price|rate|total(?: \\p{L}+)?(?= ?:)|bezahlt|kostet|gesamtpreis|preis|gesamtbetrag|betrag|paye|payee|prix|montant|coute|pagado|pagamos|pague|precio|importe|cuesta|costo)(?!\\p{L})[^.;!?\\d]{0,25}$',
    '(?:总价|价格|付了|花了|支付|房费|合計|料金|代金|支払|합계|요금|가격|결제|السعر|المبلغ|دفعنا|دفعت|سعره|الاجمالي)[^。.;!?\\d]{0,12}$',
  ].join('|'),
  'u',
);
const spentAfter =
  /^[^.;!?\d]{0,15}(?:bezahlt|gekostet|already paid|deja payes?|ya pagad[oa]s?|払った|払いました|支払い済|支払済|결제했|냈어|已付|已经付)/u;
const budgetNouns = 'budget|presupuesto|预算|預算|予算|예산|ميزاني';
/** Whoever names a budget has one, whatever else has its price. */
const budget = new RegExp(
  `${budgetNouns}|spend|ausgeben|depenser|gastar|(?<!\\p{L})(?:max|maximum|under|up to|less than|at most|hochstens|maximal|moins de|menos de|no more than|(?:bis zu|hasta|jusqu'a)(?= \d))(?!\\p{L})|以内|以下|이내|이하`,
  'u',
);
const MOST_SUMS_OF_BUDGET = 2;

/** What one person can spend in a day, in dollars: below the first they are thrifty, above the second generous. */
const modest = 180;
const ample = 350;

/** A sum for an entire trip. */
export interface Money {
  sum: number;
  currency: AnyCurrency;
}

const currencyOf = (name: string): AnyCurrency =>
  codes.find((code) => new RegExp(`^(?:${currencies[code]})$`, 'u').test(name))!;

const anyCurrency = new RegExp(`(?<!\\p{Script=Latin})(?:${unit})(?!\\p{Script=Latin})`, 'gu');

/** The currencies that a plain text names. */
export const currenciesIn = (text: string): AnyCurrency[] =>
  (text.match(anyCurrency) ?? []).map(currencyOf);

/** The first sum of a plain text. */
export function moneyIn(text: string) {
  const found = money.exec(text);
  if (!found) return null;
  const [all, before, first, firstMore, second, secondMore, after] = found;
  const digits = (first ?? second).replace(/[.,٬ '](?=\d{3})|[.,]\d*$/g, '');
  const more = firstMore ?? secondMore ?? '';
  const sum = Number(digits) * (!more ? 1 : '万萬만'.includes(more) ? 10_000 : 1000);
  const [head, tail] = [text.slice(0, found.index), text.slice(found.index + all.length)];
  return {
    sum,
    currency: currencyOf(before ?? after),
    all,
    head,
    tail,
    rest: `${head} ${tail}`,
  };
}

/** How far a sum of money goes, and the text without it. */
export function readBudget(text: string, isBooking = false) {
  const found = moneyIn(text);
  const sums = text.match(new RegExp(money, 'gu'))?.length ?? 0;
  if (!found || sums > MOST_SUMS_OF_BUDGET || isBill.test(text))
    return { total: null, level: null, rest: text };
  const { sum, currency, all, head, tail } = found;
  const daily = perDay.exec(tail)?.[0] ?? '';
  const isDaily = !!daily || eachDay.test(head);
  const isEach = perPerson.test(tail.slice(daily.length)) || eachPerson.test(head);
  const total = (days: number, people: number): Money => ({
    sum: sum * (isDaily ? days : 1) * (isEach ? people : 1),
    currency,
  });
  const level = (days: number, people: number): 1 | 2 | 3 => {
    const dollars = inDollars(total(days, people).sum, currency) / days / people;
    return dollars < modest ? 1 : dollars > ample ? 3 : 2;
  };
  const rest = text.replace(all + daily, ' ');
  const isSpent = !budget.test(text) && (isBooking || spent.test(head) || spentAfter.test(tail));
  return sum > 0 && !isSpent ? { total, level, rest } : { total: null, level: null, rest };
}

const aboutBudget = new RegExp(budgetNouns, 'u');

/** "Our budget is 3000 euros now": it says nothing else, and asks nothing. */
export const isBudget = (text: string): boolean =>
  aboutBudget.test(text) &&
  !/[?؟]/.test(text) &&
  (text.match(/[\p{L}\d]+/gu)?.length ?? 0) <= 9 &&
  !!moneyIn(text);
