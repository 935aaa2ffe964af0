/*
 * Turns a line of text into a checked frame and a frame back into text, both by one table that
 * holds a reader for each field. parseFrame builds a new object from the listed fields only, so
 * unknown ones never reach the app. Writing uses the same table as its list of keys, so a field
 * that is added to a frame's type but not here is lost in both directions.
 */
import type { GroupFrame } from './frame.types';
import { jsonObject } from './jsonObject';
import {
  MAX_LINE_LENGTH,
  MESSAGE_MAX_LENGTH,
  NAME_MAX_LENGTH,
  NICKNAME_MAX_LENGTH,
} from './limits';

/** Answers the value as the app goes on with it, or undefined when it is none. */
type Read = (value: unknown) => unknown;

/**
 * Keeps "the frame is void" apart from undefined, which only leaves out an optional field. No JSON
 * value can equal a symbol.
 */
const REFUSED = Symbol('refused');
const must =
  (read: Read): Read =>
  (value) =>
    read(value) ?? REFUSED;

const oneOf =
  (...known: unknown[]): Read =>
  (value) =>
    known.find((one) => one === value);
/**
 * An empty string counts as missing: an optional name is left out, while an empty body refuses the
 * frame.
 */
const text =
  (longest: number): Read =>
  (value) =>
    typeof value === 'string' && value && value.length <= longest ? value : undefined;
const number: Read = (value) => (Number.isFinite(value) ? value : undefined);
/**
 * Compares before it rounds: from 1 on, 1.9 is read as 1, but 0.5 is refused.
 */
const wholeFrom =
  (least: number): Read =>
  (value) =>
    Number.isFinite(value) && (value as number) >= least ? Math.floor(value as number) : undefined;
/**
 * Lifts what is negative to 0 instead of refusing it, so -5 becomes 0 and 3.7 becomes 3.
 */
const count: Read = (value) =>
  Number.isFinite(value) ? Math.max(0, Math.floor(value as number)) : undefined;

const language = must(text(10));
const body = must(text(MESSAGE_MAX_LENGTH));

/** The fields of each frame in the order in which they are written. */
const FIELDS: Record<GroupFrame['type'], Record<string, Read>> = {
  join: {
    v: must(oneOf(1)),
    secret: must(text(64)),
    afterSequence: (value) => count(value) ?? 0,
    name: text(NICKNAME_MAX_LENGTH),
    phone: text(64),
  },
  set_name: { name: must(text(NICKNAME_MAX_LENGTH)) },
  welcome: {
    hostLanguage: language,
    name: text(NAME_MAX_LENGTH),
    lastSequence: must(count),
    participantCount: must(count),
    clientId: must(wholeFrom(1)),
    run: text(64),
  },
  say: { body, sourceLanguage: language },
  message: {
    sequence: must(wholeFrom(1)),
    body,
    sourceLanguage: language,
    sentAt: (value) => number(value) ?? 0,
    senderId: must(wholeFrom(0)),
    senderName: text(NICKNAME_MAX_LENGTH),
  },
  participant_count: { count: must(wholeFrom(0)) },
  session_ended: {},
  ping: {},
  pong: {},
  error: { code: must(oneOf('unauthorized', 'group_full', 'bad_request')) },
};

/** Null for everything that isn't a whole frame. */
export function parseFrame(line: string): GroupFrame | null {
  const found = line.length <= MAX_LINE_LENGTH ? jsonObject(line) : null;
  const type = found?.type;
  // A plain lookup would also find inherited names such as "toString", and take a function for a
  // list of fields.
  if (!found || typeof type !== 'string' || !Object.hasOwn(FIELDS, type)) return null;
  const frame: Record<string, unknown> = { type };
  for (const [name, read] of Object.entries(FIELDS[type as GroupFrame['type']])) {
    const value = read(found[name]);
    if (value === REFUSED) return null;
    if (value !== undefined) frame[name] = value;
  }
  return frame as unknown as GroupFrame;
}

/**
 * The array given to JSON.stringify both selects the keys and sets their order. It would filter
 * nested objects by the same names, so frames have to stay flat.
 */
export const frameText = (frame: GroupFrame): string =>
  JSON.stringify(frame, ['type', ...Object.keys(FIELDS[frame.type])]);

/** For the few lines that travel unsealed. */
export const encodeFrame = (frame: GroupFrame): string => `${frameText(frame)}\n`;
