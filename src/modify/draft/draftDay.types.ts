import type { DraftStop, NewDraftStop, RawDraftDay } from '@/records/draft';

/** The section of the trip that a day belongs to. */
export type DraftSectionHead = {
  index: number;
  title?: string;
  no_of_days?: number;
  region?: string;
};

/**
 * One day of a draft as every view reads it. `position` counts from 0 across all sections and is
 * what edits go by; `day` is the number that is shown, and that notes and changes go by.
 */
export type DraftDay = {
  id: number | string;
  day: number;
  position: number;
  name: string;
  details: string;
  stops: DraftStop[];
  description_status?: string;
  at_sea: boolean;
  overnight_aboard: boolean;
  section: DraftSectionHead | null;
  raw: RawDraftDay;
};

export type DraftSection = DraftSectionHead & { days: DraftDay[] };

/** Edits by hand of a day as it is shown. Its stops are named by their places in its list, from 0. */
export type DraftEdits = {
  /** One edit at a time: until its draft is shown, controls are disabled. */
  editing: boolean;
  moveStop: (day: DraftDay, from: number, to: number) => void;
  deleteStop: (day: DraftDay, index: number) => void;
  setDayAtSea: (day: DraftDay) => void;
  /** Rejects with the words for the traveller when it can't be done. */
  addStop: (day: DraftDay, stop: NewDraftStop, at?: number) => Promise<void>;
};
