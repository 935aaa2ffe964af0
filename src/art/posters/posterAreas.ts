/*
 * Turns a press on a poster's preview into a typed box, and reads or writes what that box holds
 * among the overrides of one poster. readArea yields the PosterArea that areaText and writeArea
 * then switch on. Writing copies each level it changes and leaves the overrides it was given as
 * they are. The routes of days are kept as lists of stop names and joined with arrows only for
 * reading.
 */
import type { TripSummaryDefaults, TripSummaryOverrides } from '@/records/tripSummary';

/** A box of a poster that travellers write in. */
export type PosterArea =
  | { key: 'title' | 'knowledge' | 'reasons' | 'tips' }
  | { key: 'day_route_chain'; day: number; parts: readonly string[] }
  | { key: 'sections'; section: number; kind: string };

/** What a preview says was pressed. */
export function readArea(key: string, payload: object = {}): PosterArea | null {
  const { day_index, parts, section_number, kind } = payload as Record<string, unknown>;
  switch (key) {
    case 'title':
    case 'knowledge':
    case 'reasons':
    case 'tips':
      return { key };
    case 'day_route_chain':
      return { key, day: Number(day_index), parts: (parts as string[] | undefined) ?? [] };
    case 'sections':
      return { key, section: Number(section_number), kind: String(kind) };
    default:
      return null;
  }
}

type AreaValue = string | readonly string[];

export const DAY_ROUTE_ARROW = ' → ';

/**
 * Takes both kinds of arrow and drops empty parts: ' A → B->C → → ' gives A, B and C. Null gives
 * an empty list.
 */
export const partsFromString = (text: string | null | undefined): string[] =>
  (text ?? '')
    .split(/→|->/)
    .map((part) => part.trim())
    .filter(Boolean);

/** The names that stay, in the order of all. */
export function nextDayRouteParts(
  all: readonly string[],
  current: readonly string[],
  name: string,
  kept: boolean,
): string[] {
  const staying = new Set(current);
  if (kept) staying.add(name);
  else staying.delete(name);
  return all.filter((one) => staying.has(one));
}

export function writeArea(
  before: TripSummaryOverrides,
  area: PosterArea,
  value: AreaValue,
): TripSummaryOverrides {
  const text = typeof value === 'string' ? value : value.join(DAY_ROUTE_ARROW);
  switch (area.key) {
    case 'day_route_chain': {
      // A list is taken as it is, so a stop named 'Café → Bar' stays one part; a string would be
      // cut at that arrow.
      const parts = typeof value === 'string' ? partsFromString(value) : [...value];
      return {
        ...before,
        day_route_chain: { ...before.day_route_chain, [area.day]: { parts } },
      };
    }
    case 'sections': {
      const { section, kind } = area;
      const own = { ...before.sections?.[section], [kind]: text };
      return { ...before, sections: { ...before.sections, [section]: own } };
    }
    default:
      return { ...before, [area.key]: text };
  }
}

/** What stands in a box now: the traveller's words, else the backend's. */
export function areaText(
  area: PosterArea,
  written: TripSummaryOverrides,
  defaults: TripSummaryDefaults | null,
  tripName?: string,
): string {
  switch (area.key) {
    case 'day_route_chain':
      return (written.day_route_chain?.[area.day]?.parts ?? area.parts).join(DAY_ROUTE_ARROW);
    case 'sections': {
      const { section, kind } = area;
      const own = written.sections?.[section]?.[kind];
      // An emptied section stays empty: '' is a text of its own here. The title, knowledge and
      // reasons below fall back to the defaults on '' as well.
      if (own !== undefined || kind !== 'optional_experiences') return own ?? '';
      const known = defaults?.sections?.find((one) => String(one.section_number) === `${section}`);
      return (known?.optional_experiences ?? []).join('\n');
    }
    case 'tips':
      return written.tips || '';
    case 'title':
      return written.title || defaults?.title || tripName || '';
    default:
      return written[area.key] || defaults?.[area.key] || '';
  }
}

/** All stops of a single day, and which of them the poster shows. */
export function dayStops(
  day: number,
  shown: readonly string[],
  defaults: TripSummaryDefaults | null,
): { name: string; kept: boolean }[] {
  const route = defaults?.day_route_chain?.find((one) => one.day_index === day)?.parts ?? shown;
  // Each name shown accounts for one stop only: with the route Castle, Café, Castle and one Castle
  // shown, the first is kept and the second isn't. The copy spares the caller's list from splice.
  const left = [...shown];
  const stops = route.map((name) => {
    const at = left.indexOf(name);
    if (at >= 0) left.splice(at, 1);
    return { name, kept: at >= 0 };
  });
  // What the traveller wrote in by hand belongs to no route.
  return [...stops, ...left.map((name) => ({ name, kept: true }))];
}
