/*
 * Holds the suggestions for a trip, a day and a cruise as plain data, with text keys instead of
 * words so that they follow the language. A chip has a key for its label and may have another for
 * the phrase it writes. `phraseKeyOf` settles which of the two goes into the note, so users of a
 * chip need not check for the optional key.
 */
import type { IconName } from '@/core/ui/Icon';

import type { noteChipTexts } from './noteChipTexts';

/**
 * Taken from the text table, so a key without a text there is a type error.
 */
type Key = keyof typeof noteChipTexts.rows;

/** A suggestion below the field in which a traveller says what to change. */
export type NoteChip = {
  /**
   * Serves as the React key in the row of chips, so it must be unique within a list.
   */
  id: string;
  key: Key;
  /** What it writes into the note, where that is more than its label. */
  phraseKey?: Key;
  /**
   * Gives way to a check mark while the chip is selected.
   */
  icon?: IconName;
};

export type NoteChipGroup = { headingKey: Key; chips: readonly NoteChip[] };

export const TRIP_NOTE_CHIPS: readonly NoteChip[] = [
  { id: 'more_relaxed', key: 'modify_trip.suggestion.more_relaxed' },
  { id: 'budget_friendly', key: 'modify_trip.suggestion.budget_friendly' },
  { id: 'family_friendly', key: 'modify_trip.suggestion.family_friendly' },
  { id: 'local_food', key: 'modify_trip.suggestion.local_food' },
  { id: 'more_adventure', key: 'modify_trip.suggestion.more_adventure' },
  { id: 'less_walking', key: 'modify_trip.suggestion.less_walking' },
  { id: 'cultural_focus', key: 'modify_trip.suggestion.cultural_focus' },
  { id: 'no_flights', key: 'modify_trip.suggestion.no_flights' },
];

export const DAY_NOTE_CHIPS: readonly NoteChip[] = [
  { id: 'start_late', key: 'modify_day.suggestion_start_late' },
  { id: 'more_food', key: 'modify_day.suggestion_more_food' },
  { id: 'less_activities', key: 'modify_day.suggestion_less_activities' },
  { id: 'relax_hotel', key: 'modify_day.suggestion_relax_hotel' },
  { id: 'more_shopping', key: 'modify_day.suggestion_more_shopping' },
  { id: 'local_experience', key: 'modify_day.suggestion_local_experience' },
  { id: 'photography', key: 'modify_day.suggestion_photography' },
  { id: 'skip_day', key: 'modify_day.suggestion_skip_day' },
];

/** For trips with a night aboard. */
export const CRUISE_NOTE_CHIPS: NoteChipGroup = {
  headingKey: 'at_sea.chips_heading',
  chips: [
    {
      id: 'add_sea_day',
      key: 'at_sea.chip_add_sea_day',
      phraseKey: 'at_sea.chip_add_sea_day_phrase',
      icon: 'water',
    },
    {
      id: 'shore_excursion',
      key: 'at_sea.chip_shore_excursion',
      phraseKey: 'at_sea.chip_shore_excursion_phrase',
      icon: 'pin',
    },
  ],
};

/**
 * `key` is bound before the default that uses it. The chip `less_walking` gives its label key,
 * while `add_sea_day` gives `at_sea.chip_add_sea_day_phrase`.
 */
export const phraseKeyOf = ({ key, phraseKey = key }: NoteChip): Key => phraseKey;
