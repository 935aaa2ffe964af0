import { PRICES } from '../../../planner/days/tripCost';
import { currencyFor, inCurrency } from '../../../planner/guide/money';
import { cityOf } from '../../../planner/guide/places';
import { moneyFormat } from '../../../planner/words/moneyFormat';
import { aboutEntry } from '../../../talk/answerQuestion';
import { placesAsked, type Named, type Question } from './asked';
import { says } from '../../orders/token';
import { bookedAsked, bookingAsked, sayBooked, sightsAsked } from './guideAsked';
import { hoursAsked } from './hoursAsked';
import { quoted } from './quoted';

/** So many are told about at once: "the museums" may be all of a trip. */
const MOST = 4;
/** Of the usual price of its level, what one pays at least and at most. */
const SPAN = [0.7, 1.2];

/** "Count on about €20–35 each": the guide only knows how dear a place is. */
function roughly({ known }: Named, { words }: Question): string | null {
  const place = known?.place;
  const dollars = place && 'price' in place && PRICES[known.type]?.dollars[place.price];
  if (!dollars) return null;
  const currency = currencyFor(cityOf(place.id)?.currency);
  const [low, high] = SPAN.map((share) =>
    Number(inCurrency(dollars * share, currency).toPrecision(1)),
  );
  const cost = moneyFormat(currency, words.language).formatRange(low!, high!);
  return words.say('price_about', { cost });
}

/** Whether one pays to get in, and about how much. */
export function priceAsked(question: Question): string | null {
  const { words, is } = question;
  const sights = sightsAsked(question).slice(0, MOST);
  if (!sights.length) return null;
  const [place, ...more] = placesAsked(question);
  const isPaid = sights.some(({ price }) => price > 0);
  return [
    ...sights.map((sight) => aboutEntry(sight, words)),
    ...(place && !more.length ? [roughly(place, question) ?? []].flat() : []),
    // "Free for the last two hours"
    ...(isPaid && !is('booking') ? quoted(sights, (text) => /\bfree\b/i.test(text), question) : []),
    ...(isPaid && is('children') ? [words.say('kids_price', {})] : []),
    ...sayBooked(sights, words),
  ].join('\n');
}

/** "Do we need tickets, and what are they?": whether to book, and whether one pays. */
export function ticketsAsked(question: Question): string | null {
  const known = [bookingAsked(question), question.is('price') ? priceAsked(question) : null];
  return [...new Set(known.flatMap((one) => one?.split('\n') ?? []))].join('\n') || null;
}

/** "Is Trattoria Mario expensive?", "what does dinner on Friday cost?" */
export function tableCost(question: Question): string | null {
  const tables = placesAsked(question).filter(({ known }) => known?.type === 'restaurant');
  const lines = tables.slice(0, MOST).flatMap((table) => {
    const cost = roughly(table, question);
    return cost ? [table.name, cost] : [];
  });
  return lines.join('\n') || null;
}

export const isAboutIncluded = (question: Question): boolean =>
  question.is('included') &&
  (says(question.tokens, 'meal', 'tables', 'breakfast') ||
    ((question.is('price') || question.is('tickets')) && !placesAsked(question).length));

/** "Is lunch included?", "are the entrance fees?": a plan pays for nothing. */
export function includedAsked(question: Question): string {
  const { tokens, words } = question;
  if (says(tokens, 'breakfast')) return words.say('ask_hotel', {});
  if (!says(tokens, 'meal', 'tables')) return bookedAsked(question);
  return [words.say('meals_unpaid', {}), hoursAsked(question) ?? []].flat().join('\n');
}
