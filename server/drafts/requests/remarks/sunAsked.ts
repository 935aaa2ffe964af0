import { sunOn } from '../../../planner/guide/daylight';
import { clockOf } from '../../../planner/guide/openHours';
import { frameIn } from '../../../trips/hours/stopEntries';
import { standingOf } from '../../orders/apply/found';
import { cityOf, sightsOf } from '../../../planner/guide/places';
import type { Sight } from '../../../planner/guide/places.types';
import { cityOfDay } from '../../plan';
import { daysAsked, placesAsked, valueOf, type Question } from './asked';
import { headOf, hoursAsked } from './hoursAsked';
import type { Reply } from './offer';
import { citiesAsked, praised, tipsAsked } from './tips/tipsAsked';

const STEP = 5;

/** "What time does the sun set on Thursday?" */
function sunTime(question: Question, at: number): string | null {
  const { plan, words, telling, tokens, is } = question;
  const day = plan.days[at]!;
  const city = cityOfDay(day);
  if (!city) return null;
  const [rises, sets] = sunOn(city, frameIn(day.record.date, telling.month));
  const isSet = valueOf(tokens, 'sun') !== 'rise' && !is('sunrise');
  const time = clockOf(Math.round((isSet ? sets : rises) / STEP) * STEP);
  return words.say(isSet ? 'sun_sets' : 'sun_rises', { day: headOf(at, question), time });
}

/** The day that is asked about: the one that is named or in view, or else the first in that town. */
function dayAsked(question: Question): number {
  const [city] = citiesAsked(question);
  const there = question.plan.days.findIndex((day) => cityOfDay(day) === city);
  const [place] = placesAsked(question);
  return daysAsked(question)?.[0] ?? place?.at ?? Math.max(0, there);
}

const tellsOfSunset = ({ summary, tips = '', photo_spots: photos = '' }: Sight) =>
  /\bsunset|\bsun (?:goes|go) down/i.test(`${summary} ${tips} ${photos}`);
const isViewpoint = ({ kind }: Sight) => kind === 'viewpoint';
/** Where one sees the sun go down. */
const isAtSunset = (sight: Sight) =>
  sight.best === 'evening' && !sight.indoor && (isViewpoint(sight) || tellsOfSunset(sight));
const byView = (one: Sight, other: Sight) => Number(isViewpoint(other)) - Number(isViewpoint(one));

/** "Where's the best place to see the sunset?": one that they go to anyway, or another one. */
function sunsetPlace(question: Question): Reply | null {
  const { plan, words } = question;
  const all = citiesAsked(question).flatMap(sightsOf).filter(isAtSunset).sort(byView);
  const known = all.map((sight) => {
    const place = { key: `d:${sight.id}`, name: sight.name };
    return { sight, place, at: standingOf(plan, place)?.at };
  });
  const best = known.find(({ at }) => at !== undefined) ?? known[0];
  if (!best) return null;
  const { place, sight } = best;
  const at = best.at ?? plan.days.findIndex((day) => cityOfDay(day) === cityOf(sight.id));
  const reply = [...praised([sight], question), sunTime(question, at) ?? []].flat();
  const order = {
    do: 'put' as const,
    what: [{ place }],
    days: [at],
    when: { sun: 'set' as const },
  };
  return question.tried(order)
    ? {
        reply: [...reply, words.say('offer_sunset', { place: place.name, day: at + 1 })].join('\n'),
        order,
      }
    : reply.join('\n');
}

/** "Will it be dark when we get to the palace?" */
const visitThen = (question: Question): string[] => {
  const isPlanned = placesAsked(question).some(({ at }) => at !== undefined);
  const lines = isPlanned ? (hoursAsked(question)?.split('\n') ?? []) : [];
  return lines.filter((line) => line !== headOf(dayAsked(question), question));
};

/** When the sun rises or sets, or from where one sees it best. */
export const sunAsked = (question: Question): Reply | null =>
  !question.is('when') && (question.is('where') || question.is('served') || question.is('advice'))
    ? (sunsetPlace(question) ?? tipsAsked(question))
    : [sunTime(question, dayAsked(question)) ?? [], visitThen(question)].flat().join('\n') || null;
