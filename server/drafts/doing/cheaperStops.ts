import { suits } from '../../planner/days/sightWorth';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import { entryFor, frameIn, knownPlace, plainTaste } from '../../trips/hours/stopEntries';
import { fit, withEntries } from '../hours/fitting';
import { nearby, withTableFor } from '../hours/mealTables';
import { awayFrom, cityOfDay, isInPlan, newStop, type Work } from '../plan';
import { sightOf } from '../sightOf';
import { onEachDay } from './eachDay';
import { isFamous } from './moreOf';

const priceOf = ({ stop }: DayEntry): number => {
  const found = stop && knownPlace(stop);
  return found && 'price' in found.place ? found.place.price : 0;
};

/** The dearest stop of each day makes room for a cheaper one of its kind. */
export const withCheaperStops = (task: Work) =>
  onEachDay(
    task,
    (day, _at, now) => {
      const { telling, newRow } = now;
      const city = cityOfDay(day);
      const entries = entriesOf(day);
      const dear = entries.filter((entry) => {
        const sight = sightOf(entry);
        const type = entry.stop && knownPlace(entry.stop)?.type;
        const isSpare = sight ? !isFamous(sight) : type === 'restaurant';
        return isSpare && priceOf(entry) >= 2 && !entry.stop!.booking;
      });
      for (const entry of dear.sort((a, b) => priceOf(b) - priceOf(a))) {
        const found = knownPlace(entry.stop!);
        const isCheaper = ({ price }: { price: number }) => price < Math.min(3, priceOf(entry));
        const rest = entries.filter((one) => one !== entry);
        if (found?.type === 'restaurant') {
          const fed = withTableFor(now, day, entry, isCheaper);
          if (fed) return fed;
          continue;
        }
        const free = city!.sights
          .filter((place) => isCheaper(place) && place.kind !== 'nightlife')
          .filter(({ id }) => !isInPlan(now.plan, id))
          .filter((place) => awayFrom(day, place) <= nearby)
          .filter((place) => suits(place, plainTaste, frameIn(day.record.date, telling.month)));
        for (const place of free.slice(0, 8)) {
          const stop = newStop({ type: 'sight', place }, city!, newRow());
          const fitted = fit(day, rest, telling, entryFor(stop, entry.from ?? 840)!);
          if (fitted) return withEntries(day, fitted.entries, telling);
        }
      }
      return null;
    },
    'nothing_fits',
  );
