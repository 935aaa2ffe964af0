import type { Trip } from '../../../src/records/trip';
import type { TripContent } from '../../planner/days/plan.types';
import { tell, type Value } from '../../planner/words/said';
import { tripWords } from '../../planner/words/tripWords';
import type { StoredTrip } from '../trips';
import type { OwnSentences } from './ownSentences';

/** A trip of which only the texts were stored. */
export type OldTrip = Omit<StoredTrip, 'record' | 'content'> & {
  record: Trip;
  /** What the planner had called it, by language. */
  names?: Record<string, string>;
};

/** Its name, unless the traveller had given it another. */
function nameOf({ record, names = {} }: OldTrip, own: OwnSentences): Value | null {
  const { name = null } = record;
  const isPlanned = Object.values(names).includes(name ?? '');
  const ours = isPlanned && own.value(name!);
  const isSame = ([language, text]: [string, string]) =>
    tell(ours || '', tripWords(language)) === text;
  return ours && Object.entries(names).every(isSame) ? ours : name;
}

/** The trip with what is said of it in place of its texts. */
export function withoutTexts(trip: OldTrip, own: OwnSentences) {
  const { names: _names, record, ...rest } = trip;
  const { name: _name, planned_reason: reason, places_without_guide: strange, ...facts } = record;
  const sections = record.trip_sections;
  const content: TripContent = {
    name: nameOf(trip, own),
    reasons: reason ? (own.sentences(reason) ?? [reason]) : [],
    withoutGuide: (strange ?? []).map(own.value),
    chapters: (sections ?? []).map(({ title, description }) => ({
      title: own.value(title ?? ''),
      description: description ? own.value(description) : null,
    })),
  };
  return { ...rest, content, record: facts };
}
