import type { Ask, Order } from '../orders/order';
import { isAbout } from '../orders/questionTopics';
import type { Token } from '../orders/token';
import type { Understood, Wording } from './message';
import { allOfPlace } from './wishes/allOfPlace';
import { asHad, withAllSaid } from './wishes/allOfTable';
import { asItStood, besideWhatCame } from './wishes/asItStood';
import { asLongAsSaid } from './wishes/asLongAsSaid';
import { asTheyCallIt } from './wishes/asTheyCallIt';
import { atHotels } from './wishes/atHotels';
import { atMarkets } from './wishes/atMarkets';
import { asItOpens, beforeCrowds } from './wishes/beforeCrowds';
import { withDinnerThere } from './wishes/dinnerThere';
import { earlyAlready } from './wishes/earlyAlready';
import { forChildren } from './wishes/forChildren';
import { freedTime } from './wishes/freedTime';
import { fromOutside } from './wishes/fromOutside';
import { inTheOpen } from './wishes/inTheOpen';
import { withItsTime } from './wishes/itsTime';
import { laterInDay } from './wishes/laterInDay';
import { isGoneAnyway } from './wishes/goneAnyway';
import { inLightSaid, towardsSunset, withLastWords } from './wishes/lightSaid';
import {
  asBreakfast,
  asBrunch,
  asPicnic,
  ofMealHad,
  withinHours,
  breakfastOut,
  eatenInHall,
} from './wishes/mealSaidSo';
import { mealThen } from './wishes/mealThen';
import { withoutMissing } from './wishes/neverPlanned';
import { notUpBefore } from './wishes/notUpBefore';
import { onlyArt } from './wishes/onlyArt';
import { withoutSecond } from './wishes/onlyOne';
import { onTheFlat } from './wishes/onTheFlat';
import { toOtherDays } from './wishes/otherDays';
import { otherOne, tableTold, whatCame } from './wishes/otherOne';
import { overBy } from './wishes/overBy';
import { withPlayed } from './wishes/played';
import { ofSameTable } from './wishes/sameTable';
import { forANap } from './wishes/shortRest';
import { withMoods } from './wishes/tableMoods';
import { onDayOfTable } from './wishes/tablesUnwanted';
import { toShows } from './wishes/toShows';
import { whileOpen } from './wishes/whileOpen';
import { withWholeDayOut } from './wishes/wholeDayOut';

/** A message, and the plan that its wishes are about. */
interface Wishing extends Understood {
  tokens: Token[];
  /** What it says, with the last words of the message before where both are about one place. */
  about: string;
  own: Wording;
}

/**
 * What a message says beside its orders, and what that means for them. Each rule goes on from what those before it have
 * made of the orders.
 */
const rules: ((orders: Order[], message: Wishing) => Order[])[] = [
  (orders, { text }) => asTheyCallIt(orders, text),
  (orders, { tokens }) => atMarkets(orders, tokens),
  (orders, { tokens, base }) =>
    orders
      .map((one) => eatenInHall(breakfastOut(one, tokens), tokens))
      .map((one) => ofMealHad(asBreakfast(asBrunch(one, tokens), tokens, base), tokens, base)),
  (orders, { own }) => asPicnic(orders, own),
  (orders, { tokens, about, own }) => withMoods(orders, { ...own, tokens, text: about }),
  (orders, message) => withAllSaid(orders, message.tokens, message),
  (orders, { tokens }) => withinHours(orders, tokens),
  (orders, { tokens }) => asHad(orders, tokens),
  (orders, { tokens, base, telling }) => allOfPlace(orders, tokens, base, telling),
  (orders, { own }) => toOtherDays(orders, own),
  // What they see, and who comes along
  (orders, { base }) => atHotels(orders, base),
  fromOutside,
  (orders, { own }) => withItsTime(orders, own),
  (orders, { own }) => inTheOpen(orders, own),
  (orders, { tokens }) => onlyArt(orders, tokens),
  (orders, { about, language }) => forChildren(orders, about, language),
  (orders, { text, language }) => onTheFlat(orders, text, language),
  // Hours and light
  (orders, { tokens, base, text, language }) =>
    whileOpen(orders, tokens, base, isAbout(text, 'crowds', language)),
  (orders, { tokens, own }) => forANap(orders, tokens, own),
  (orders, { own }) => laterInDay(orders, own),
  (orders, { own }) => overBy(orders, own),
  (orders, { about, language }) => inLightSaid(orders, about, language),
  (orders, { tokens }) => towardsSunset(orders, tokens),
  (orders, { tokens, base }) => earlyAlready(orders, tokens, base),
  (orders, { own }) => beforeCrowds(asItOpens(orders, own), own),
  // Evenings out, and days out of town
  (orders, { about, base, language }) => withPlayed(orders, base, about, language),
  (orders, { about, base }) => toShows(orders, base, about),
  (orders, { tokens }) => withDinnerThere(orders, tokens),
  (orders, { own }) => mealThen(orders, own),
  (orders, { own }) => withWholeDayOut(orders, own),
  (orders, { own }) => notUpBefore(orders, own),
  // What the last message was about
  tableTold,
  besideWhatCame,
  asItStood,
  otherOne,
  whatCame,
  freedTime,
  (orders, { found, text, language }) =>
    asLongAsSaid(orders, found, isAbout(text, 'tooShort', language)),
  (orders, { found, base, last }) => onDayOfTable(orders, found, base, last?.read),
  withoutMissing,
];

/** What can be done at once, if only a part of what is asked for; or what has to be asked before that. */
export function wantedNow(message: Understood): { orders: Order[] } | { ask: Ask } {
  const { found, wishes, isInstead, text, language, base, offer } = message;
  if (offer) return { orders: [offer] };
  const open = 'ask' in found && wishes.length === 1 && !isInstead ? found : undefined;
  // "Zorblat on Friday, nothing else": nobody wants the day empty for what isn't known.
  const isCleared = open?.rest?.some((one) => one.do === 'drop' && one.what.includes('all'));
  if (isCleared) return found as { ask: Ask };
  const rest =
    open?.rest ??
    (open?.old && isGoneAnyway(message)
      ? [{ do: 'drop' as const, what: open.old, days: null }]
      : undefined);
  if ('ask' in found && !rest) return found;
  const said = 'orders' in found ? found.orders : rest!;
  const first = ofSameTable(isInstead ? withoutSecond(said, base) : said, message);
  const tokens = found.said.flat();
  const wishing: Wishing = {
    ...message,
    tokens,
    about: withLastWords(first, message),
    own: { text, said: tokens, language, plan: base },
  };
  return { orders: rules.reduce((orders, rule) => rule(orders, wishing), first) };
}
