import type { View } from 'react-native';

import type { DraftDay, DraftEdits } from '../draft/draftDay.types';
import type { DayChangeSummary, DayFinishState } from '../draft/finishing';

/** Notes to the assistant about single days, by the days' numbers. */
export interface DayNotes {
  /** Notes may be written now. */
  enabled: boolean;
  /** The assistant is still at work on the last request. */
  locked?: boolean;
  queued: Readonly<Record<number, string>>;
  add: (day: number, text: string) => void;
  remove: (day: number) => void;
  /** What was typed before and not queued, and who keeps it for the next time. */
  typed?: Readonly<Record<number, string>>;
  onType?: (typed: Readonly<Record<number, string>>) => void;
}

/** What the assistant has done with the days, by their numbers. */
interface DayMarks {
  updated: readonly number[];
  finishing: ReadonlyMap<number, DayFinishState>;
  changes: ReadonlyMap<number, DayChangeSummary>;
}

export interface ItineraryPreviewProps {
  days: readonly DraftDay[];
  /** Of the trip: for new places that name none. */
  region?: string | null;
  /** Of the draft. */
  updatedAt?: string;
  /** By position, as all that has to do with the place of a card. */
  expanded: ReadonlySet<number>;
  onToggleDay: (position: number) => void;
  /** Left out, stops are only shown. */
  edits?: DraftEdits;
  /** Whether stops may be edited by hand now. */
  manualEnabled?: boolean;
  /** Left out, nobody is asked for any. */
  notes?: DayNotes;
  marks?: DayMarks;
  /** The number of the day that stands out for a moment. */
  pulseDay?: number | null;
  /** The whole list is out of reach. */
  dimmed?: boolean;
  /** Where a map beside the list follows the day in view. */
  hideDayMaps?: boolean;
  /** Where a card stands in the list, whenever that changes. */
  onDayLayout?: (position: number, y: number, height: number) => void;
  /** Each card, so that the screen can scroll to it. */
  dayRef?: (position: number, card: View | null) => void;
  /** Brings a part of the first day into sight that the tutorial points at. */
  onReveal?: (part: View) => void;
}

export interface AddStopTarget {
  day: DraftDay;
  /** What to know before adding. */
  notice?: string;
}

/** What the parts of a day's card are told. */
export interface ShownDayProps {
  day: DraftDay;
  list: ItineraryPreviewProps;
  /** To which day a stop is being added. */
  target: AddStopTarget | null;
  onAddStop: (target: AddStopTarget) => void;
}

/** Whether stops may be edited by hand at this moment. */
export const isManualAllowed = (list: ItineraryPreviewProps): boolean =>
  !!list.edits && !list.edits.editing && list.manualEnabled !== false && !list.dimmed;
