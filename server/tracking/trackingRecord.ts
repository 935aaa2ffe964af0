import type {
  AiRecommendation,
  PriceSeriesPoint,
  PriceTracking,
} from '../../src/records/priceTracking';
import type { Call } from '../core/backend';
import { wordsFor } from '../core/caller';
import { dateAt } from '../core/dates';
import { currencyFor, inCurrency } from '../planner/guide/money';
import { daysFromTo } from '../planner/guide/calendar';
import type { TripWords } from '../planner/words/tripWords';
import { findPrice, sailDateOf, sailingOn } from './findPrice';
import { isOutdated, priceHistory, travelDateOf } from './priceHistory';
import { namedIn } from './route';
import type { StoredTracking, Tracked } from './tracked';

/** Days after which a price can be called low or high. */
const ENOUGH_DAYS = 7;
/** So close to the journey, waiting mostly makes it dearer. */
const LAST_DAYS = 14;
const RECENT_DAYS = 3;
const FLAT_PERCENT = 1;

const percentBelow = (price: number, before: number) => (100 * (before - price)) / before;

function trendOf(prices: number[]): string {
  const before = prices.at(-1 - RECENT_DAYS) ?? prices[0];
  const fell = prices.length ? percentBelow(prices.at(-1)!, before) : 0;
  if (Math.abs(fell) < FLAT_PERCENT) return 'flat';
  return fell > 0 ? 'down' : 'up';
}

function advice(
  series: PriceSeriesPoint[],
  travelDate: string,
  { say }: TripWords,
): AiRecommendation | null {
  if (series.length < ENOUGH_DAYS) return null;
  const { date: today, price: now } = series.at(-1)!;
  if (series.every(({ price }) => price >= now))
    return { recommendation: 'buy', reason: say('price_lowest', {}) };
  if (daysFromTo(today, travelDate) <= LAST_DAYS) return null;
  return { recommendation: 'wait', reason: say('price_was_lower', {}) };
}

/** What the backend adds to the fields that the traveller has chosen. */
function factsOf(tracked: Tracked, since: number, currency: string, words: TripWords) {
  if (tracked.kind === 'flight') {
    return {
      ...namedIn(words, tracked),
      travelers: tracked.adults + tracked.children_ages.length,
    };
  }
  if (tracked.kind === 'hotel') {
    const nights = daysFromTo(tracked.checkin, tracked.checkout);
    return {
      ...tracked,
      destination: words.place(tracked.destination),
      nights,
      travelers: tracked.adults + tracked.children_ages.length,
    };
  }
  const sailing = sailingOn(tracked, dateAt(since), currency);
  return {
    ...tracked,
    cruise_line: sailing?.cruise_line,
    ship_name: sailing?.ship_name,
    itinerary_name: sailing?.itinerary_name,
    sail_date: sailDateOf(tracked),
    nights: sailing?.nights ?? undefined,
    departure_port: sailing?.departure_port_name,
    booking_url: sailing?.booking_url,
    product_url: sailing?.product_url,
  };
}

/** What one unit is worth in the money that the traveller reads prices in, when that is another. */
function conversion(currency: string, wanted: string | null | undefined) {
  const display_currency = currencyFor(wanted ?? currency);
  if (display_currency === currency) return {};
  const rate = inCurrency(1, display_currency) / inCurrency(1, currencyFor(currency));
  return { display_currency, conversion_rate: rate };
}

/** A tracking as the app reads it, with all its prices. */
export function trackingRecord(call: Call, tracking: StoredTracking): PriceTracking {
  const now = call.get('backend').now();
  const words = wordsFor(call);
  const { id, tripId, token, since, currency, tracked, client_key } = tracking;
  const outdated = isOutdated(tracking, now);
  const price_series = priceHistory(tracking, now);
  const prices = price_series.map(({ price }) => price);
  const found = outdated ? null : findPrice(tracked, now, currency, words);
  const missing = found && 'error' in found ? found.error : null;
  const current_price = missing ? null : (prices.at(-1) ?? null);
  const initial = prices[0] ?? null;
  const ai_recommendation =
    outdated || missing ? null : advice(price_series, travelDateOf(tracked), words);
  const average = prices.reduce((sum, price) => sum + price, 0) / prices.length;
  return {
    ...factsOf(tracked, since, currency, words),
    id,
    client_key,
    currency,
    outdated,
    current_price,
    price_series,
    ai_recommendation,
    ...conversion(currency, call.get('account')?.user.preferred_currency),
    user_trip_preference_id: tripId,
    initial_price: initial,
    drop_pct:
      current_price !== null && initial ? Math.round(percentBelow(current_price, initial)) : null,
    trend: trendOf(prices),
    points: prices.length,
    lowest_price: prices.length ? Math.min(...prices) : null,
    avg_price: prices.length ? Number(average.toFixed(2)) : null,
    buy_now: ai_recommendation?.recommendation === 'buy',
    poll_error: missing,
    last_offer_summary: found && 'summary' in found ? found.summary : undefined,
    last_polled_at: new Date(now).toISOString(),
    shareable_url: `${new URL(call.req.url).origin}/track/${token}`,
  } as PriceTracking;
}
