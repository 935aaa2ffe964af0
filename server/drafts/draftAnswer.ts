import type { DraftStop, RawDraftDay, TripDraft } from '../../src/records/draft';
import type { TripStop } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { iconOf } from '../planner/guide/placeRecord';
import { placeById } from '../planner/guide/places';
import type { TripWords } from '../planner/words/tripWords';
import { tellingOf } from '../trips/day/dayTitle';
import { tellDay, type ToldDay } from '../trips/day/tellDay';
import { nightIndex } from '../trips/stops/dayEnds';
import { withBudget } from '../trips/ownWishes';
import { chapterTexts } from '../trips/tripAnswer';
import type { StoredTrip } from '../trips/trips';
import { stopsOf } from '../changes/dayPlace';
import { draftDeskOf } from './draftDesk';
import { finishingOf, statusOf, unwrittenDays } from './draftRun';
import type { Draft } from './drafts';
import { markdownDay } from './markdownDay';

function stopAnswer(stop: TripStop, type: string): DraftStop {
  const { name, types, formatted_address, stop_kind } = stop;
  const known = stop_kind === 'custom' ? null : placeById(Number(stop.id));
  return {
    id: stop.trip_day_destination_id ?? undefined,
    stop_key: stop.stop_key ?? undefined,
    name: name ?? '',
    place_name: stop.place_name ?? undefined,
    place_id: stop.place_id ?? undefined,
    type,
    latitude: stop.latitude,
    longitude: stop.longitude,
    address: formatted_address ?? undefined,
    city: stop.city ?? undefined,
    region: stop.region ?? undefined,
    region_context: stop.region_context ?? undefined,
    stop_kind: stop_kind ?? undefined,
    icon_key: stop.icon_key ?? undefined,
    icon_name: known ? iconOf(known) : undefined,
    booking: stop.booking ?? undefined,
    visit: stop.visit,
    is_airport: stop.is_airport,
    types: Array.isArray(types) ? types : undefined,
    en_types: stop.en_types ?? undefined,
  };
}

const isBed = ({ types }: TripStop) => Array.isArray(types) && types.includes('lodging');

function dayAnswer(day: ToldDay, at: number, isWritten: boolean): RawDraftDay {
  const { id, record } = day;
  // A day without a bed ends at its last stop, and nobody sleeps there.
  const night = record.stay ? nightIndex(record) : -1;
  const stops = stopsOf(day).map((stop, index) => {
    const isStart = index === 0 && isBed(stop);
    return stopAnswer(stop, index === night ? 'sleep' : isStart ? 'start' : 'visit');
  });
  const visits = stops.filter(({ type }) => type === 'visit').map(({ name }) => name);
  return {
    id,
    day: at + 1,
    name: record.name ?? '',
    details: markdownDay(record, visits, isWritten),
    stops,
    description_status: 'ready',
    at_sea: record.at_sea ?? false,
    overnight_aboard: record.overnight_aboard ?? false,
  };
}

/** Later than the trip as long as there is something to save, whatever else has changed in the trip. */
function timeOf({ source, updatedAt }: Draft, trip: StoredTrip): string {
  const saved = trip.record.updated_at ?? '';
  if (!source) return saved;
  return updatedAt > saved ? updatedAt : new Date(Date.parse(saved) + 1).toISOString();
}

/** `draft` as it is at this moment. */
export function draftAnswer(
  backend: Backend,
  draft: Draft,
  trip: StoredTrip,
  words: TripWords,
): TripDraft {
  const now = backend.now();
  const { run } = draft;
  const unwritten = run ? unwrittenDays(run, now) : [];
  const telling = tellingOf(trip, words);
  const days = withBudget(trip, draftDeskOf(backend).daysOf(trip, draft))
    .map((day) => tellDay({ ...day, former: undefined }, telling))
    .map((day, at) => dayAnswer(day, at, !unwritten.includes(at + 1)));
  const status = run ? statusOf(run, now) : 'ready';
  const result = run?.result;
  const refused = result && 'refused' in result && status === 'rejected' ? result : null;
  const left = result && 'left' in result && status === 'updated' ? result.left : null;
  const sections = trip.record.trip_sections?.map(({ region, ...section }, at) => {
    const own = days.slice((section.start_day_index ?? 1) - 1, section.end_day_index ?? 0);
    return {
      trip_section: {
        title: chapterTexts(trip, at, words).title ?? undefined,
        region: region ?? undefined,
        no_of_days: own.length,
        days: own,
      },
    };
  });
  return {
    id: draft.id,
    status,
    updated_at: timeOf(draft, trip),
    modification_source: draft.source,
    updated_days: draft.updatedDays,
    ...(sections?.length ? { trip_sections: sections } : { day_itineraries: days }),
    finishing: run && finishingOf(run, now),
    quality_warnings: result && 'warnings' in result && status !== 'pending' ? result.warnings : [],
    rejection_reason: refused?.refused ?? left ?? null,
    rejection_help: refused?.isSo ? { kind: 'is_so' } : (refused?.help ?? null),
  };
}
