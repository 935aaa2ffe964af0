import type { TripWords } from '../../planner/words/tripWords';
import type { StoredDay } from '../../trips/trips';
import { changesTo } from '../draftDays';
import type { DraftRun } from '../draftRun';
import type { Telling } from '../writeDay';
import { calmerDays, lateStart, lessWalking } from './calmerDays';
import { cheaperDays } from './cheaperDays';
import { dayChanges, sayChanges, warningsOn } from './dayChanges';
import { freeDay, noFlights, seaDay } from './emptyDays';
import { namesStranger } from './findNamed';
import { moreFood } from './moreFood';
import { moreOf } from './moreOf';
import { moveDates } from './moveDates';
import { namedPlaces } from './namedPlaces';
import { visitsOf, type Change, type Outcome, type Plan, type Task } from './plan';
import { asks } from './changeWords';
import { dayNamed, readRequests } from './readRequests';
import { swapDays } from './swapDays';

/** What can be asked for. The first that a request fits answers it. */
const changes: Change[] = [
  seaDay,
  namedPlaces,
  swapDays,
  lateStart,
  moveDates,
  freeDay,
  noFlights,
  lessWalking,
  calmerDays,
  cheaperDays,
  moreFood,
  moreOf,
];

/** With an example that would work. */
function notUnderstood({ days }: Plan, words: TripWords): string {
  const place = days.flatMap(visitsOf)[0]?.name;
  const example = place ? words.say('request_example', { place }) : words.say('which_days', {});
  return `${words.say('not_understood', {})} ${example}`;
}

function answer(task: Task): Outcome {
  const { plan, words, plain } = task;
  const count = plan.days.length;
  if (task.at !== null && !plan.days[task.at])
    return { refused: words.say('no_such_day', { count }) };
  for (const change of changes) {
    // "Make day 2 calmer" is about that day, but "move the tower to day 2" is not.
    const isAboutDay = ![namedPlaces, swapDays, moveDates].includes(change);
    const day = task.at === null && isAboutDay ? dayNamed(plain, count) : null;
    if (day !== null && !plan.days[day - 1])
      return { refused: words.say('no_such_day', { count }) };
    const outcome = change(day === null ? task : { ...task, at: day - 1 });
    if (outcome) return outcome;
  }
  const isNewPlace = namesStranger(task) && !asks(plain, 'remove', 'move');
  return { refused: isNewPlace ? words.say('unknown_stop', {}) : notUnderstood(plan, words) };
}

interface Asked {
  message: string;
  /** The trip's own days, and those of the draft, on which the request builds. */
  trip: StoredDay[];
  plan: Plan;
  telling: Telling;
  words: TripWords;
  today: string;
  newRow: () => number;
}

export interface Answered {
  result: DraftRun['result'];
  /** Numbers of the days that have changed. */
  days: number[];
  reply: string;
}

const refusal = (refused: string): Answered => ({ result: { refused }, days: [], reply: refused });

/** Does all that a message asks for, or nothing: what is left undone would go unseen. */
export function answerRequest({ message, trip, plan, words, ...more }: Asked): Answered {
  const requests = readRequests(message);
  if (!requests.length) return refusal(notUnderstood(plan, words));
  let now = plan;
  for (const request of requests) {
    const outcome = answer({ ...request, ...more, words, plan: now });
    if ('refused' in outcome) return refusal(outcome.refused);
    now = outcome.plan;
  }

  const isChanged = (day: StoredDay, at: number) => {
    const { id, record } = plan.days[at]!;
    return (
      day.id !== id || day.record.details !== record.details || day.record.at_sea !== record.at_sea
    );
  };
  const days = now.days.flatMap((day, at) => (isChanged(day, at) ? [at + 1] : []));
  const isMoved = now.fromDate !== plan.fromDate;
  if (!days.length && !isMoved) return refusal(words.say('nothing_changed', {}));
  const changed = dayChanges(plan.days, now.days);
  const date =
    now.fromDate &&
    new Date(now.fromDate).toLocaleDateString(words.language === 'en' ? 'en-GB' : words.language, {
      timeZone: 'UTC',
      day: 'numeric',
      month: 'long',
    });
  const moved = isMoved && date ? [words.say('trip_moved', { date })] : [];
  return {
    days,
    reply: [...moved, sayChanges(changed, days, words)].filter(Boolean).join('\n'),
    result: {
      changes: changesTo(trip, now.days, now.fromDate),
      dayChanges: changed,
      warnings: warningsOn(now.days, days),
    },
  };
}
