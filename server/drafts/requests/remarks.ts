import { aimOf } from '../../../src/sentences/aims/aimOf';
import { addDays } from '../../planner/guide/calendar';
import { titleOf } from '../../planner/days/stopTexts';
import { clockOf } from '../../planner/guide/openHours';
import { allCities } from '../../planner/guide/places';
import { tell } from '../../planner/words/said';
import type { TripWords } from '../../planner/words/tripWords';
import { answerQuestion } from '../../talk/answerQuestion';
import { entriesOf, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { hours } from '../doing/freeHours';
import { foundOn, guidePlace, type Found } from '../orders/apply/found';
import { says } from '../orders/asides';
import { heard } from '../orders/heard';
import type { Days, Meal, Part, Place, What } from '../orders/order';
import { planSeen } from '../orders/planSeen';
import { isAbout, type Topic } from '../orders/questionTopics';
import type { Token } from '../orders/token';
import type { Language } from '../orders/wordsOf';
import type { Plan } from '../plan';

interface Asked {
  plan: Plan;
  words: TripWords;
  today: string;
  /** The day that the traveller has before their eyes, from 0. */
  openDay?: number;
}

/** What a question names; "after lunch" only says when. */
function namedBy({ is, value, case: role }: Token): What[] {
  if (role) return [];
  if (is === 'place') return [{ place: value as Place }];
  if (is === 'meal') return [{ meal: value as Meal }];
  return is === 'kind' || is === 'kinds' ? [{ kind: value as string }] : [];
}

const valueOf = <T>(tokens: Token[], type: string) =>
  tokens.find(({ is }) => is === type)?.value as T | undefined;

/** "Monday, 10 May" with the hours of what was asked about, a line each, and until when where that was asked. */
function told(found: Found[], { plan, words }: Asked, isUntil = false): string {
  return [...new Set(found.map(({ at }) => at))]
    .map((at) => {
      const { date, trip_region: region } = plan.days[at]!.record;
      const town = words.place(region?.split(', ')[0] ?? '');
      const lines = found.flatMap(({ entry, at: on }) =>
        on === at && entry.from !== null && (entry.is === 'stop' || entry.is === 'meal')
          ? `${[entry.from, ...(isUntil && entry.to ? [entry.to] : [])].map(clockOf).join('–')} ${tell(titleOf(entry), words)}`
          : [],
      );
      const head = date
        ? words.day(date)
        : words.say('day_number', { place: town, number: at + 1 });
      return [head, ...lines].join('\n');
    })
    .join('\n');
}

/** What the plan says of the days, places and meals that a question names. */
function fromPlan(tokens: Token[], asked: Asked, topic?: Topic): string | null {
  const { plan, openDay } = asked;
  const whats = tokens.flatMap(namedBy);
  const open = openDay === undefined ? null : [openDay];
  const days = valueOf<number[]>(tokens, 'days') ?? open;
  const part = valueOf<Part>(tokens, 'part');
  if (!whats.length && !days) return null;
  const isThen = ({ from }: DayEntry) =>
    from !== null && (!part || (from >= hours[part][0] && from < hours[part][1]));
  const isNamed = ({ entry, at }: Found) =>
    !whats.length ||
    whats.some((what) => foundOn(plan, what, [at]).some((one) => isSame(one.entry, entry)));
  const foundIn = (on: Days) =>
    plan.days
      .flatMap((day, at) =>
        !on || on.includes(at) ? entriesOf(day).map((entry) => ({ entry, at })) : [],
      )
      .filter((one) => isThen(one.entry) && isNamed(one));
  const here = foundIn(days);
  // "Is there a museum on Friday?" is answered by the day that has one.
  const found = here.length || !whats.length ? here : foundIn(null);
  // "When are we done on Wednesday?" is answered by the last sight, and dinner.
  const last = found.findLastIndex(({ entry }) => entry.is === 'stop' && !entry.meal);
  const isEnd = topic === 'end' && !whats.length && last >= 0;
  return found.length ? told(isEnd ? found.slice(last) : found, asked, !!topic) : null;
}

/** So sure, a question is about something else than the traveller's own plan. */
const SURE = 0.5;

/** What the guide knows: whether the museum is open on the Tuesday of the trip, and what money one pays with. */
function fromGuide(question: string, tokens: Token[], { plan, words, today }: Asked) {
  const [at] = valueOf<number[]>(tokens, 'days') ?? [];
  const date = at === undefined ? null : plan.days[at]?.record.date;
  const now = Date.parse(`${date ? addDays(date, -1) : today}T12:00:00Z`);
  const answer = answerQuestion(question, { words, now });
  // "Can we take photos in the Louvre?" doesn't ask what hangs there.
  const isTold = isAbout(question, 'about', words.language as Language);
  const isBeside = !isTold && summariesOf(tokens, plan).includes(answer);
  return isBeside || answer === words.say('answer_unknown', {}) ? null : answer;
}

/** What the guide has to say of the places that are named, and of the towns. */
const summariesOf = (tokens: Token[], { days }: Plan): string[] => [
  ...tokens.flatMap(({ is, value }) => {
    const place = is === 'place' && guidePlace(value as Place)?.place;
    return place && 'summary' in place ? place.summary : [];
  }),
  ...allCities()
    .filter(({ city }) => days.some(({ record }) => record.trip_region?.startsWith(city)))
    .map(({ summary }) => summary),
];

/** Neither the plan nor the guide knows why, what one would like better, or whether a table is left. */
const unknown = ['why', 'better', 'booking', 'way'] as const;
const ofPlan = ['length', 'end'] as const;

/** "Can I pay by card there?" may hold any word, and "can we see the Zorblat?" asks for a change. */
export function isOnlyAsked(message: string): boolean {
  const { aim, certainty } = aimOf(message);
  return /[?？؟]/.test(message) && /^(?:other|day)$/.test(aim) && certainty > SURE;
}

/** Answers a question, or is glad about a remark: neither changes the plan. */
export function answerRemark(message: string, language: Language, asked: Asked): string {
  const { plan, today, words } = asked;
  const tokens = heard(message, planSeen(plan.days, today), language);
  const { aim, certainty } = aimOf(message);
  const is = (topic: Topic) => isAbout(message, topic, language);
  const isStory = aim === 'told' && certainty > SURE;
  const isQuestion = /[?？؟]/.test(message) || aim === 'day' || (says(tokens, 'ask') && !isStory);
  if (!isQuestion) return words.say(is('thanks') ? 'thanked' : 'nothing_asked', {});
  if (unknown.some(is)) return words.say('question_open', {});
  const topic = is('open') ? undefined : ofPlan.find(is);
  if (topic) return fromPlan(tokens, asked, topic) ?? words.say('question_open', {});
  const isAboutPlan = aim !== 'other' || certainty < SURE;
  return (
    (isAboutPlan ? fromPlan(tokens, asked) : null) ??
    fromGuide(message, tokens, asked) ??
    words.say('question_open', {})
  );
}
