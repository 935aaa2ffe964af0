import type {
  TripSummaryOverrides,
  TripSummaryRouteStop,
  TripSummarySection,
} from '../records/tripSummary';
import { keptParts } from './dayRows';

export interface StopsContent {
  overrides?: TripSummaryOverrides | null;
  sections?: TripSummarySection[] | null;
  stops?: TripSummaryRouteStop[] | null;
  /** The stops of the day that its map still shows. None: all. */
  mapKeptStops?: string[] | null;
  /** Of a single day, stops can be taken off the poster and put back. */
  canToggle?: boolean;
  isPrinted?: boolean;
}

type StopState = 'kept' | 'removed' | 'gone';

/** Which stops a poster shows: those taken off it can still be put back while it is edited. */
export function keptStopsOf({ overrides, sections, stops, ...content }: StopsContent) {
  const day = sections?.[0]?.day_picks?.[0]?.day_index ?? stops?.[0]?.day_index ?? null;
  const kept = keptParts(overrides ?? {}, day);
  const onMap = Array.isArray(content.mapKeptStops) ? content.mapKeptStops : null;
  return {
    day,
    isPrinted: !!content.isPrinted,
    stateOf(name: string): StopState {
      if (!content.canToggle) return 'kept';
      if (onMap && !onMap.includes(name)) return 'gone';
      if (!kept || kept.includes(name)) return 'kept';
      return content.isPrinted ? 'gone' : 'removed';
    },
  };
}
export type KeptStops = ReturnType<typeof keptStopsOf>;
