import type { Position } from '@/trips/facts/position';

import type { FoundLocation, LocationFormat } from '../place.types';
import { normalizeText, readPair } from './coordinates';
import { decodePlusCode, isShortPlusCode, recoverNearestPlusCode } from './plusCodes';

/** Null stands for a text without a location. */
export type Reading =
  FoundLocation | { ok: false; reason: 'out_of_range' | 'needs_reference' } | null;

export type Near = Position | null;

const LABELS =
  /\b(?:latitude|longitude|lat|lng|long|lon|coordinates|coords|coord|gps|location)\b\s*[:=]?/gi;
const DECIMAL_COMMAS = /^([+-]?\d+),(\d+)\s+([+-]?\d+),(\d+)$/;

const digit = '[23456789CFGHJMPQRVWX]';
const PLUS_CODE = new RegExp(
  `(?:^|[\\s,(])(${digit}{4,8}\\+${digit}{2,7}|[023456789CFGHJMPQRVWX]{8}\\+)(?=$|[\\s,)])`,
  'i',
);

export function foundAt(
  { latitude, longitude }: Position,
  format: LocationFormat,
): NonNullable<Reading> {
  return Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180
    ? { ok: true, latitude, longitude, format, name: null }
    : { ok: false, reason: 'out_of_range' };
}

/** The first plus code of a text. A short one needs a place nearby. */
export function parsePlusCodeText(text: string, near: Near): Reading {
  const code = PLUS_CODE.exec(text)?.[1];
  if (!code) return null;
  const isShort = isShortPlusCode(code);
  if (isShort && !near) return { ok: false, reason: 'needs_reference' };
  const full = isShort ? recoverNearestPlusCode(code, near!) : code;
  const area = full && decodePlusCode(full);
  return area ? foundAt(area, 'plus_code') : null;
}

/** Reads a text that is nothing but a location. */
export function parseFreeText(text: string, near: Near): Reading {
  const byCode = parsePlusCodeText(text, near);
  if (byCode) return byCode;
  const plain = normalizeText(text).replace(LABELS, ' ').trim();
  const pair = readPair(plain.replace(DECIMAL_COMMAS, '$1.$2 $3.$4'));
  return pair && foundAt(pair, pair.isPlain ? 'decimal' : 'dms');
}

/** "48.86, 2.29 (Eiffel Tower)": the label at the end, and the text before it. */
export function splitLabel(text: string): { rest: string; label: string | null } {
  const trimmed = text.trimEnd();
  const end = trimmed.length - 1;
  const open = trimmed.indexOf('(', trimmed.lastIndexOf(')', end - 1) + 1);
  return trimmed.endsWith(')') && open >= 0 && open < end
    ? { rest: trimmed.slice(0, open), label: trimmed.slice(open + 1, end) }
    : { rest: text, label: null };
}

/** Reads a value out of a link. */
export const parseCandidate = (text: string | null | undefined, near: Near): Reading =>
  text ? parseFreeText(splitLabel(text.replace(/^loc:\s*/i, '')).rest, near) : null;
