import type { Trip } from '../../src/records/trip';

/** When which part of a trip is written. What is ready at a moment follows from the clock alone. */
export interface Making {
  begun: number;
  until: number;
  /** One a chapter; a short trip has none. */
  chapters: { from: number; until: number }[];
  failure?: { error_code: string; failure_reason: string };
  /** The end of the planning has been entered in the store. */
  closed?: boolean;
}

const timeText = (time: number) => new Date(time).toISOString();

export function planMaking(now: number, planningTime: number, chapterCount: number): Making {
  const chapters = Array.from({ length: chapterCount }, (_, index) => ({
    from: now + planningTime * (index + 0.25),
    until: now + planningTime * (index + 1),
  }));
  return { begun: now, until: now + planningTime * Math.max(chapterCount, 1), chapters };
}

/** The trip as far as it is written. `whole` is the finished one. */
export function tripSoFar(whole: Trip, making: Making, now: number): Trip {
  // Not by the clock: a trip is planned once its end is entered and its traveller has the copy.
  if (making.closed) {
    if (!making.failure) return whole;
    return { ...withoutDays(whole), ...making.failure, state: 'plan_failed' };
  }
  const sections = sectionsAt(whole.trip_sections, making, now);
  const days = sections?.flatMap((section) => section.day_itineraries ?? []) ?? [];
  const dayIds = new Set(days.map((day) => day.id));
  const events = making.chapters.flatMap(({ from, until }) => [from, until]);
  const lastEvent = Math.max(making.begun, ...events.filter((time) => time <= now));
  return {
    ...withoutDays(whole),
    state: now < making.begun + (making.until - making.begun) / 8 ? 'created' : 'planning',
    trip_sections: sections,
    day_itineraries: days,
    route: whole.route?.filter((point) => dayIds.has(point.day_itinerary_id ?? 0)),
    updated_at: [whole.updated_at ?? '', timeText(lastEvent)].sort().at(-1),
  };
}

const withoutDays = (trip: Trip): Trip => ({ ...trip, day_itineraries: [], route: [] });

/** The chapters with the times of their writing, and the days of those that are written. */
export const sectionsAt = (sections: Trip['trip_sections'], { chapters }: Making, now: number) =>
  sections?.map((section, index) => {
    const { from, until } = chapters[index];
    const written = now >= until;
    return {
      ...section,
      started_at: now >= from ? timeText(from) : null,
      completed_at: written ? timeText(until) : null,
      day_itineraries: written ? section.day_itineraries : [],
    };
  });
