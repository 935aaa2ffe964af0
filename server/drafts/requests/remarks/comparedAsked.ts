import { knownPlace } from '../../../trips/hours/stopEntries';
import { tripCost } from '../../../planner/days/tripCost';
import { moneyFormat } from '../../../planner/words/moneyFormat';
import { lengthOf } from '../../../talk/daySummary';
import { sightsOf } from '../../doing/calmer';
import type { Found } from '../../orders/apply/found';
import { isLike, VIEW } from '../../orders/apply/eating/tablesLike';
import type { Order } from '../../orders/order';
import { isWhat, says } from '../../orders/token';
import { cityOfDay, visitsOf } from '../../plan';
import { daysAsked, foundFor, valueOf, type Question } from './asked';
import { entriesOn, headOf, told } from './hoursAsked';
import type { Reply } from './offer';
import { lengthOf as minutesOf } from '../../hours/dayItems';

/** "What do you think of the plan?": the fullest day could be calmer. */
export function planAsked({ plan, words, tried }: Question): Reply {
  const loads = plan.days.map((day) => sightsOf(day).reduce((sum, one) => sum + minutesOf(one), 0));
  const at = loads.indexOf(Math.max(...loads));
  const reply = words.say('plan_view', { day: at + 1 });
  const order: Order = { do: 'ease', like: 'calm', days: [at] };
  return tried(order)
    ? { reply: `${reply}\n${words.say('calmer_offer', { day: at + 1 })}`, order }
    : reply;
}

/** "Which of the restaurants has the best view?": those that the guide says it of. */
export function viewCompared(question: Question): string | null {
  const found = entriesOn(question, daysAsked(question)).filter(({ entry }) => {
    const known = entry.stop && knownPlace(entry.stop);
    return known?.type === 'restaurant' && isLike(VIEW, entry)(known.place);
  });
  return found.length ? told(found, question) : null;
}

/** "Which day is the quietest?", "on which day do we walk the most?": that day, as it is planned. */
export function dayCompared(question: Question): string | null {
  const { plan, words, tokens, is } = question;
  const isOnFoot = says(tokens, 'foot', 'walk') || is('onFoot');
  const kmOn = (at: number) => lengthOf(visitsOf(plan.days[at]!));
  const loadOf = (at: number) =>
    isOnFoot ? kmOn(at) : sightsOf(plan.days[at]!).reduce((sum, one) => sum + minutesOf(one), 0);
  const town = valueOf<string>(tokens, 'town');
  const there = plan.days.flatMap((day, at) =>
    !town || cityOfDay(day)?.city === town ? [at] : [],
  );
  const days = there.sort((one, other) => loadOf(one) - loadOf(other));
  if (!days.length) return null;
  const at = is('quietest') ? days[0]! : days.at(-1)!;
  return isOnFoot
    ? [headOf(at, question), words.say('going_km', { km: Math.max(1, Math.round(kmOn(at))) })].join(
        '\n',
      )
    : told(entriesOn(question, [at]), question);
}

/** "What's the earliest that we have to get up?" */
export function earliestAsked(question: Question): string {
  const all = entriesOn(question, daysAsked(question));
  const first = Math.min(...all.map(({ entry }) => entry.from!));
  return told(
    all.filter(({ entry }) => entry.from === first),
    question,
  );
}

/** "Which restaurant is the cheapest?" */
export function tableCompared(question: Question): string | null {
  const priceOf = ({ entry: { stop } }: Found) => {
    const known = stop && knownPlace(stop);
    return known?.type === 'restaurant' ? known.place.price : null;
  };
  const meal = valueOf(question.tokens, 'meal');
  const tables = entriesOn(question, daysAsked(question)).filter(
    (one) => priceOf(one) !== null && (!meal || one.entry.meal === meal),
  );
  const prices = tables.map((one) => priceOf(one)!);
  const sought = question.is('cheapest') ? Math.min(...prices) : Math.max(...prices);
  const found = tables.filter((one) => priceOf(one) === sought);
  return found.length ? told(found, question) : null;
}

/** "How many museums are there in Florence?" */
export function countAsked(question: Question): string | null {
  const { tokens, plan, words } = question;
  const town = valueOf<string>(tokens, 'town');
  const days = daysAsked(question);
  // "How many days are we there?"
  if (says(tokens, 'day')) {
    const there = plan.days.flatMap((day, at) => (cityOfDay(day)?.city === town ? [at] : []));
    return there.length
      ? [
          words.say('in_all', { count: there.length }),
          ...there.map((at) => headOf(at, question)),
        ].join('\n')
      : words.say('no_such_day', { count: plan.days.length });
  }
  const isThere = ({ at }: Found) =>
    (!days || days.includes(at)) && (!town || cityOfDay(plan.days[at]!)?.city === town);
  const all = tokens.some(({ is }) => is === 'stop' || is === 'stops')
    ? plan.days.flatMap((day, at) => sightsOf(day).map((entry) => ({ entry, at })))
    : tokens.filter(isWhat).flatMap((token) => foundFor(token, plan, days));
  const found = all.filter(isThere);
  return found.length
    ? `${words.say('in_all', { count: found.length })}\n${told(found, question)}`
    : words.say('nothing_planned', {});
}

/** "How much money do we need per day?" The hotel is paid for by then. */
export function budgetAsked({ plan, words }: Question): string | null {
  const [city] = plan.days.flatMap((day) => cityOfDay(day) ?? []);
  if (!city) return null;
  const days = plan.days.map(({ record }) => record);
  const {
    currency,
    breakdown,
    per_person_low: low,
    per_person_high: high,
  } = tripCost(days, city.currency);
  const bed = breakdown.hotel ?? { low: 0, high: 0 };
  const money = moneyFormat(currency, words.language);
  const [least, most] = [low - bed.low, high - bed.high].map((sum) =>
    Number((sum / days.length).toPrecision(2)),
  );
  return words.say('cost_daily', { cost: money.formatRange(least!, most!) });
}

/** "What will all this cost us?" */
export function costAsked({ plan, words }: Question): string | null {
  const [city] = plan.days.flatMap((day) => cityOfDay(day) ?? []);
  if (!city) return null;
  const cost = tripCost(
    plan.days.map(({ record }) => record),
    city.currency,
  );
  const money = moneyFormat(cost.currency, words.language);
  return words.say('cost_each', {
    cost: money.formatRange(cost.per_person_low, cost.per_person_high),
  });
}
