import { positionOf } from '@/trips/facts/position';

import type { LocationParseResult } from '../place.types';
import { findMapLink } from './links';
import { labelLine, linesOf } from './placeName';
import { parseFreeText, type Near, type Reading } from './readText';
import { readMapLink } from './readMapLink';

/** Whole books get pasted by mistake; a location stands at the beginning. */
const READ_AT_MOST = 5000;

/** The lines above the location may say what the place is called. */
function readLines(lines: string[], near: Near): Reading {
  if (lines.length < 2) return null;
  for (const [i, line] of lines.entries()) {
    const reading = parseFreeText(line, near);
    if (reading) return reading.ok ? { ...reading, name: labelLine(lines.slice(0, i)) } : reading;
  }
  return null;
}

interface Options {
  /** Where a short plus code is looked for. */
  near?: Parameters<typeof positionOf>[0];
}

/**
 * The point that a traveller means with what they paste or type: coordinates in any writing, a plus
 * code, a map link. It needs no network and never fails.
 */
export function parseLocationInput(input: string, { near }: Options = {}): LocationParseResult {
  const text = input.slice(0, READ_AT_MOST).trim();
  if (!text) return { ok: false, reason: 'empty' };
  const at = positionOf(near);
  const link = findMapLink(text);
  const result = link
    ? readMapLink(link, at)
    : (parseFreeText(text, at) ?? readLines(linesOf(text), at));
  return result ?? { ok: false, reason: 'unrecognized' };
}
