/*
 * Turns the keys and ids of cruise lines into names to show. A sailing is tied to its line by its
 * own field or, failing that, by its id: "royal_caribbean:123" gives royal_caribbean. Lists of
 * names are trimmed and freed of blanks and repeats, and those for searches fall back to the
 * default line, so they are not empty.
 */
import { listComma } from '@/core/texts/listComma';
import { getCurrentLocale } from '@/core/texts/texts';
import type { AffiliateConfig } from '@/records/affiliateConfig';
import { CRUISE_LINES, type CruiseLineKey } from '@/records/cruiseLines';
import type { CruiseSailing, CruiseSailingsResponse } from '@/records/cruiseSailing';

/** Whose prices there are, where nobody says so. */
export const DEFAULT_CRUISE_LINE = 'royal_caribbean' satisfies CruiseLineKey;

/**
 * Own keys only, so a word like "constructor" doesn't pass for a line.
 */
const isLine = (key: string | undefined): key is CruiseLineKey =>
  !!key && Object.hasOwn(CRUISE_LINES, key);

export const cruiseLineName = (key: string | null | undefined): string | null =>
  isLine(key ?? '') ? CRUISE_LINES[key as CruiseLineKey].name : null;

/** The line of a sailing. Its id begins with it. */
export const sailingLine = ({
  cruise_line,
  sailing_id,
}: Partial<Pick<CruiseSailing, 'cruise_line' | 'sailing_id'>>): CruiseLineKey | null =>
  [cruise_line, /^([a-z_]+):/.exec(sailing_id ?? '')?.[1]].find(isLine) ?? null;

type Name = string | null | undefined;

/**
 * Blank and missing names become empty arrays, which flatMap drops. The first appearance sets the
 * order.
 */
const distinct = (names: Name[]): string[] => [
  ...new Set(names.flatMap((name) => name?.trim() || [])),
];

export const joinNames = (names: Name[]): string =>
  distinct(names).join(listComma(getCurrentLocale()));

/**
 * A name that is sent along wins over the known one. An unknown line without a name is dropped.
 */
const namesOf = (lines: { line: string; name?: string }[] | null | undefined) =>
  distinct((lines ?? []).map(({ line, name }) => name || cruiseLineName(line)));

const orDefault = (names: string[]) =>
  names.length ? names : [CRUISE_LINES[DEFAULT_CRUISE_LINE].name];

/** The lines that a search has looked at. */
export function searchLineNames(
  answer: Partial<Pick<CruiseSailingsResponse, 'lines' | 'sailings'>> | null,
): string[] {
  // What the answer says it searched comes first, as a line without any sailings is named there
  // too.
  const names = namesOf(answer?.lines);
  if (names.length) return names;
  const sailings = answer?.sailings ?? [];
  return orDefault(distinct(sailings.map((sailing) => cruiseLineName(sailingLine(sailing)))));
}

/** The lines that will be looked at. */
export const liveLineNames = (config: AffiliateConfig | null | undefined): string[] =>
  orDefault(namesOf(config?.cruise?.live_lines));
