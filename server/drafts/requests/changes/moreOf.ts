/*
 * Takes sights of a kind out of the plan, or adds one. Both ways share isWanted, the test for the
 * sights that are meant. Removal first picks the entries to go over all days in question, and
 * eachDay then takes them out day by day. Adding leaves the choice to withSight and works out
 * beforehand what to say if nothing fits.
 */
import type { Sight } from '../../../planner/guide/places.types';
import { has } from '../../../planner/words/lexicon';
import { entriesOf, isSame } from '../../../trips/hours/dayEntries';
import { asks } from '../words/changeWords';
import { eachDay } from '../words/eachDay';
import { withEntries, worthOf } from '../hours/fitting';
import { hoursNamed } from './freeHours';
import { ordersMore } from '../words/ordersMore';
import { partsOf } from '../words/readRequests';
import { isNightly, kindsIn, sightOf, sightsMeant } from '../words/sightsMeant';
import { countOfKind, numberOfKind } from '../words/stopNumbered';
import { daysAt, type Change } from '../plan';
import { withSight, nothingMore } from '../../doing/moreOf';

/** More of what the traveller likes, or none of what they don't. */
export const moreOf: Change = (task) => {
  const { plain, telling } = task;
  // "Drop it and add something else"
  const isAny = task.hasRoom && asks(plain, 'other', 'something') && !sightsMeant(plain);
  // The whole "or" is the condition here: with room left by a removal, or for an excursion, any
  // sight will do.
  const isWanted = isAny || asks(plain, 'excursion') ? () => true : sightsMeant(plain);
  if (!isWanted) return null;
  if (asks(plain, 'remove')) {
    // "The second museum", where there is one
    if (numberOfKind(plain) !== null) return { refused: task.words.say('which_stop', {}) };
    // Removing and the kind have to stand in the same part of the request.
    const isNamed = (part: string) =>
      asks(part, 'remove') &&
      !!sightsMeant(part) &&
      // "One sight fewer", "the children don't want to"
      (kindsIn(part).length > 0 || !asks(part, 'stops', 'family_friendly'));
    if (!partsOf(plain).some(isNamed)) return null;
    // "Drop it and a garden instead" doesn't say what.
    if (asks(plain, 'instead')) return null;
    // With kinds named, the kind alone decides; isWanted is asked only when there are none.
    const kinds = kindsIn(plain);
    const isUnwanted = (sight: Sight | null) =>
      !!sight && (kinds.length > 0 ? kinds.includes(sight.kind) : isWanted(sight));
    // An entry without a beginning counts as beginning at the first hour, so it is included in
    // whatever part is named.
    const [first, last] = hoursNamed(plain) ?? [0, Infinity];
    const all = daysAt(task)
      .flatMap((at) => entriesOf(task.plan.days[at]!))
      .filter((entry) => isUnwanted(sightOf(entry)))
      .filter(({ from }) => (from ?? first) >= first && (from ?? first) < last)
      .sort((one, other) => worthOf(one.stop!) - worthOf(other.stop!));
    // "Fewer museums" are some all the same.
    const some = has(plain, 'fewer') ? Math.ceil(all.length / 2) : all.length;
    // The list begins with what is worth least, so that goes first. Of five museums "fewer" takes
    // three, as half is rounded up, and a single one goes too. A count in the text comes before
    // this.
    const gone = all.slice(0, countOfKind(plain) ?? some);
    return eachDay(
      task,
      (day) => {
        const entries = entriesOf(day);
        const left = entries.filter((one) => !gone.some((entry) => isSame(entry, one)));
        // A day that loses nothing gives null and isn't arranged anew.
        return left.length < entries.length ? withEntries(day, left, telling) : null;
      },
      'nothing_changed',
    );
  }
  const isNamed = (part: string) => !!sightsMeant(part) || asks(part, 'excursion');
  if (!isAny && !ordersMore(plain, isNamed)) return null;
  const refusal = nothingMore(task, isWanted);
  return eachDay(
    task,
    (day, _at, now) =>
      withSight(now, day, isWanted, { isNight: isNightly(plain), hours: hoursNamed(plain) }),
    refusal,
  );
};
