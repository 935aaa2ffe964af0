import type { DayRow } from './dayRows';
import type { PosterPress } from './poster.types';
import type { Say } from './posterWords';
import type { Box, Sheet } from './sheet';
import { isRightToLeft, textWidth } from './textWidth';
import { STAYS, wrapText } from './wrapText';

interface Item {
  id: string;
  label: string;
  text: string;
  press: PosterPress | null;
}

interface Row extends Item {
  lines: string[];
}

interface DayCard {
  rows: Row[];
  size: number;
  /** Of the column with the days or numbers. */
  labels: number;
  height: number;
}

const HEADING = 20;
const PADDING = 8;
const GAP = 5;
const LINE = 1.28;
const BETWEEN = 0.3;
const SIZES = [10, 9.5, 9, 8.5, 8, 7.5, 7, 6.5, 6, 5.5, 5, 4.5, 4, 3.5, 3];
/** Below this size a card rather grows than that its letters get smaller. */
const READABLE = 7.5;

const arrowFor = (text: string) => `${STAYS}${isRightToLeft(text) ? '←' : '→'} `;

function itemsOf(rows: DayRow[], say: Say, isPrinted: boolean): Item[] {
  const pressOf = ({ day, parts }: DayRow): PosterPress | null =>
    day === null ? null : { kind: 'day', day, parts };
  const [only] = rows;
  if (rows.length === 1 && only.parts.length) {
    const key = only.day ?? 'fallback-0';
    return only.parts.map((part, i, { length }) => ({
      id: `itinerary-map-day-stop-${key}-${i}`,
      label: `${i + 1}.`,
      text: i === length - 1 ? `${part}${STAYS}${only.icon}`.trim() : part,
      press: pressOf(only),
    }));
  }
  return rows
    .filter(({ parts }) => parts.length || !isPrinted)
    .map((row, i) => ({
      id: `itinerary-map-day-bullet-text-${row.day ?? `fallback-${i}`}`,
      label: row.label,
      text: row.parts.length
        ? `${row.parts.join(arrowFor(row.parts[0]))}${STAYS}${row.icon}`.trim()
        : say('addRoute'),
      press: pressOf(row),
    }));
}

/** The days with their stops in the largest letters that leave the map in sight. */
export function dayCardOf(
  days: DayRow[],
  room: { width: number; usual: number; most: number },
  say: Say,
  isPrinted: boolean,
): DayCard | null {
  const items = itemsOf(days, say, isPrinted);
  if (!items.length) return null;
  const sized = (size: number): DayCard => {
    const widest = Math.max(...items.map(({ label }) => textWidth(label, size, true)));
    const labels = widest && widest + GAP;
    const width = room.width - 2 * PADDING - labels;
    const rows = items.map((item) => ({ ...item, lines: wrapText(item.text, width, size) }));
    const lines = rows.reduce((sum, row) => sum + row.lines.length * LINE + BETWEEN, 0);
    return { rows, size, labels, height: HEADING + lines * size + PADDING };
  };
  const cards = SIZES.map(sized);
  return (
    cards.find(({ height, size }) => size >= READABLE && height <= room.usual) ??
    cards.find(({ height, size }) => size <= READABLE && height <= room.most) ??
    cards[cards.length - 1]
  );
}

export function drawDayCard(
  sheet: Sheet,
  { rows, size, labels }: DayCard,
  { x, y, width }: Box,
  heading: string,
  ink: string,
): void {
  const fromRight = sheet.isFromRight;
  const [left, right] = [x + PADDING, x + width - PADDING];
  const start = fromRight ? right : left;
  const align = fromRight ? 'right' : 'left';
  sheet.write(heading, start, y + HEADING / 2 + 2, 10, { colour: ink, align, isBold: true });
  let top = y + HEADING;
  for (const { id, label, text, lines, press } of rows) {
    const height = lines.length * size * LINE;
    const look = { colour: ink, align } as const;
    sheet.write(label, start, top + (size * LINE) / 2, size, { ...look, isBold: true });
    const block = { lines, size, height };
    sheet.block(block, fromRight ? left : left + labels, top, right - left - labels, {
      ...look,
      id,
    });
    const area = { x, y: top, width, height: height + size * BETWEEN };
    const spoken = text.replaceAll(STAYS, ' ');
    if (press) sheet.press({ id: id.replace('-text', ''), ...area, label: spoken, press });
    top += height + size * BETWEEN;
  }
}
