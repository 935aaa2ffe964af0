/*
 * Checks, stores and moves the texts that travellers write onto posters. What is sent passes
 * through `readOverrides`, which refuses it whole or returns it unchanged, and is then kept as
 * JSON in one row for each subject, account and variant. When a guest's data moves to an account,
 * the rows change their owner.
 */
import type { TripSummaryOverrides, TripSummaryVariant } from '../../src/records/tripSummary';
import { whenGuestMoves } from '../core/guestMoves';
import { Refusal } from '../core/refusal';
import { stateOf } from '../core/stateOf';
import { tripTables } from '../core/tripTables';

/**
 * Counted in characters of the JSON, so names, quotes and brackets count as well.
 */
const LONGEST = 20_000;
const PLAIN = [
  'title',
  'highlights',
  'day_legend_label',
  'knowledge',
  'reasons',
  'tips',
  'signature',
] as const;

const isRecord = (value: unknown): value is Record<string, unknown> =>
  !!value && typeof value === 'object' && !Array.isArray(value);
const isText = (value: unknown): value is string => typeof value === 'string';
/**
 * Holds for an object whose keys are digits alone and whose values all pass the given check. With
 * `isRoute`, {"2": {"parts": ["Rome"]}} passes and {"two": {"parts": ["Rome"]}} doesn't. An empty
 * object passes too.
 */
const isNumbered = (value: unknown, holds: (one: unknown) => boolean): boolean =>
  isRecord(value) && Object.entries(value).every(([key, one]) => /^\d+$/.test(key) && holds(one));
const isBlock = (value: unknown) => isRecord(value) && Object.values(value).every(isText);
const isRoute = (value: unknown) =>
  isRecord(value) && Array.isArray(value.parts) && value.parts.every(isText);

/** What a traveller wrote onto a poster. It is stored and drawn as it stands, so it has to be whole. */
export function readOverrides(sent: unknown): TripSummaryOverrides {
  // Nothing sent counts as no texts, and isn't refused.
  const given = sent ?? {};
  // The order matters: `isRecord` has to come first, since the later checks read fields of the
  // object. A field that is null or absent passes.
  const isGood =
    isRecord(given) &&
    JSON.stringify(given).length <= LONGEST &&
    PLAIN.every((name) => given[name] == null || isText(given[name])) &&
    (given.day_route_chain == null || isNumbered(given.day_route_chain, isRoute)) &&
    [given.day_blocks, given.sections].every((one) => one == null || isNumbered(one, isBlock));
  if (!isGood) throw new Refusal(422, 'These are no texts of a poster');
  return given;
}

whenGuestMoves(({ database }, guestId, accountId) => {
  database.run('UPDATE poster_texts SET account_id = ? WHERE account_id = ?', accountId, guestId);
});

/** The traveller's own texts, for each trip or day and each poster. */
export const ownTextsOf = stateOf(({ database }) => {
  tripTables.add('poster_texts');
  database.run(`CREATE TABLE IF NOT EXISTS poster_texts (
    subject TEXT NOT NULL, account_id INTEGER NOT NULL, variant TEXT NOT NULL,
    trip_id INTEGER NOT NULL, doc TEXT NOT NULL, PRIMARY KEY (subject, account_id, variant))`);
  return {
    get(subject: string, owner: number, variant: TripSummaryVariant): TripSummaryOverrides {
      const row = database.get<{ doc: string }>(
        'SELECT doc FROM poster_texts WHERE subject = ? AND account_id = ? AND variant = ?',
        ...[subject, owner, variant],
      );
      // Without a row the answer is an empty object, so callers can read its fields without a
      // check.
      return row ? (JSON.parse(row.doc) as TripSummaryOverrides) : {};
    },
    // Replaces the whole row and merges nothing, so `texts` has to hold everything that should
    // stay. The values are given by position, in the order of the table's columns.
    put: (
      [subject, tripId]: [subject: string, tripId: number],
      owner: number,
      variant: TripSummaryVariant,
      texts: TripSummaryOverrides,
    ) =>
      database.run(
        'INSERT OR REPLACE INTO poster_texts VALUES (?, ?, ?, ?, ?)',
        ...[subject, owner, variant, tripId, JSON.stringify(texts)],
      ),
  };
});
