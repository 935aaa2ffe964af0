/*
 * Sends the wording of note chips, and the examples in the day field's placeholder, to planned
 * trips in every locale, and expects each trip to act on them. A wish becomes a note,
 * `buildCombinedMessage` turns the note into a message, and `trip.ask` answers it. Both tests
 * gather failures as "wish: reply" and compare the list with an empty one, so that one run shows
 * all phrases that fail.
 */
import { LOCALE_CODES } from '../../src/core/texts/locales';
import {
  CRUISE_NOTE_CHIPS,
  DAY_NOTE_CHIPS,
  type NoteChip,
  phraseKeyOf,
  TRIP_NOTE_CHIPS,
} from '../../src/modify/assistant/noteChips';
import { noteChipTexts } from '../../src/modify/assistant/noteChipTexts';
import { itineraryTexts } from '../../src/modify/itinerary/itineraryTexts';
import { buildCombinedMessage } from '../../src/modify/notes/pendingNotes';
import { planner } from '../testing/plannedTrip';

const { planned, cruise, close } = planner();
afterAll(close);

const ship = cruise();
const vienna = planned('Vienna, 4 days from 3 May 2027');
const anywhere = [vienna, planned('Monaco, 3 days from 3 May 2027'), ship];
/** A day in port, and in town. */
const DAY = 3;

/**
 * Day chips become notes on day 3, the others notes on the whole trip. `id` stands at the top of
 * each row because the test's title takes `$id` from there.
 */
const suggestions = [
  ...TRIP_NOTE_CHIPS.map((chip) => ({ chip, trips: anywhere })),
  ...DAY_NOTE_CHIPS.map((chip) => ({ chip, day: DAY, trips: anywhere })),
  ...CRUISE_NOTE_CHIPS.chips.map((chip) => ({ chip, trips: [ship] })),
].map((one: { chip: NoteChip; day?: number; trips: typeof anywhere }) => ({
  ...one,
  id: one.chip.id,
}));

test.each(suggestions)('whoever presses $id gets it', ({ chip, day, trips }) => {
  const failed = LOCALE_CODES.flatMap((language) => {
    const note = { message: String(noteChipTexts.rows[phraseKeyOf(chip)][language]), timestamp: 0 };
    const message = buildCombinedMessage(
      day ? { trip: null, days: { [day]: note } } : { trip: note, days: {} },
    );
    return trips.flatMap((trip) => {
      const { result, reply } = trip.ask(message, language);
      // A small town has nothing more of some kinds; a large one has, and flies nobody about.
      const mayBeSo = trip !== vienna || chip.id === 'no_flights';
      // For Vienna, any chip but `no_flights` has to bring a plan; elsewhere `isSo` is enough.
      const isDone = 'plan' in result || (mayBeSo && result.isSo);
      return isDone ? [] : `${note.message}: ${reply}`;
    });
  });
  expect(failed).toEqual([]);
});

/** Of "e.g. Start later, fewer activities…" the wishes. */
const wishesIn = (placeholder: string) =>
  placeholder
    .replace(/^[^:：]+[:：]|^(?:e\.g\.|p\. ?ej\.,|p\. ex\.|z\. B\.)|…$/g, '')
    .split(/[,，、،]/);

test('whoever writes what the field for a day gives as an example gets it', () => {
  const towns = ['Lisbon', 'Barcelona'].map((town) => planned(`${town}, 4 days from 3 May 2027`));
  const texts = itineraryTexts.rows['modify.day_placeholder'];
  const failed = LOCALE_CODES.flatMap((language) =>
    wishesIn(String(texts[language])).flatMap((wish) => {
      // Splitting "Start later, fewer activities" at its comma leaves a blank before "fewer".
      const note = { message: wish.trim(), timestamp: 0 };
      const message = buildCombinedMessage({ trip: null, days: { [DAY]: note } });
      return [...towns, ship].flatMap((trip) => {
        const { result, reply } = trip.ask(message, language);
        // Only a plan counts here: `isSo` is no excuse.
        return 'plan' in result ? [] : `${wish}: ${reply}`;
      });
    }),
  );
  expect(failed).toEqual([]);
});
