import { isolated } from '@/core/texts/isolated';
import { listComma } from '@/core/texts/listComma';
import { getCurrentLocale, type TextParameters } from '@/core/texts/texts';

import type { finishingTexts } from '../draft/finishingTexts';
import { leftoverText } from '../draft/leftovers';
import type { assistantTexts } from './assistantTexts';
import type { ProgressEntry } from './progressLog';

type Key = keyof typeof assistantTexts.rows | keyof typeof finishingTexts.rows;
type Say = (key: Key, parameters?: TextParameters) => string;

const HOUR_FIRST = /^([\d:–]+) (.+)$/s;

/** The hour stands before its stop in the order of reading, whatever letters the stop is written in. */
const hourOfStop = (line: string): string => {
  const [, hour, stop] = HOUR_FIRST.exec(line) ?? [];
  return hour && stop ? `${isolated(hour)}\u00a0${isolated(stop)}` : isolated(line);
};

/** "Now: 20:00 Dinner at Izuu" */
export const hoursText = (
  hours: readonly string[],
  t: (key: 'modify.nuvi_hours', parameters: TextParameters) => string,
): string =>
  t('modify.nuvi_hours', { list: hours.map(hourOfStop).join(listComma(getCurrentLocale())) });

/** "Tower, Bridge, from Day 4" for each day from which stops have come. */
export function cameFrom(
  movedIn: readonly { name: string; from: number }[],
  t: (key: 'modify.nuvi_from_day', parameters: TextParameters) => string,
): string[] {
  return [...new Set(movedIn.map(({ from }) => from))].map((day) => {
    const names = movedIn.flatMap(({ name, from }) => (from === day ? name : []));
    return t('modify.nuvi_from_day', { name: names.join(listComma(getCurrentLocale())), day });
  });
}

/** What is read out of a line. A day that is still being written is part of the status line. */
export function entryWords(entry: ProgressEntry, t: Say): string | null {
  if (entry.kind === 'writing') return null;
  if (entry.kind !== 'day') return leftoverText(entry, t);
  const { day, title, added, removed, movedIn, hours } = entry;
  if (hours.length) return `${t('modify.tray_day', { day })}: ${hoursText(hours, t)}`;
  if (!added && !removed)
    return [t('modify.tray_day', { day }), title, ...cameFrom(movedIn, t)]
      .filter(Boolean)
      .join(listComma(getCurrentLocale()));
  return t(title ? 'modify.nuvi_row_a11y' : 'modify.nuvi_row_untitled_a11y', {
    day,
    title,
    added,
    removed,
  });
}
