import type { TripSummaryRouteStop } from '../records/tripSummary';
import type { KeptStops } from './keptStops';
import type { Drawing } from './pickCard';
import { INNER, MARGIN } from './sheet';
import { fitText } from './wrapText';

const MOST_BESIDE = 6;
const HEADING = 20;
const ICON = 18;
const PADDING = 6;
const GREY = '#a0a0a0';

export function routeStripOf(all: TripSummaryRouteStop[], kept: KeptStops) {
  const stops = all.filter(({ label }) => label && kept.stateOf(label) !== 'gone');
  const rows = Math.ceil(stops.length / MOST_BESIDE);
  const beside = Math.ceil(stops.length / (rows || 1));
  const slot = (INNER - 2 * PADDING) / (beside || 1);
  const cells = stops.map((stop, i) => ({
    isRemoved: kept.stateOf(stop.label!) === 'removed',
    stop,
    isFirst: i === 0,
    row: Math.floor(i / beside),
    column: i % beside,
    name: fitText(stop.label!, { width: slot - 6, height: 40, size: 9 }),
    days: fitText(stop.days_count_label ?? '', { width: slot - 6, height: 18, size: 7.5 }),
  }));
  const heights = Array.from({ length: rows }, (_, row) =>
    Math.max(
      ...cells
        .filter((cell) => cell.row === row)
        .map(({ name, days }) => ICON + name.height + days.height + PADDING),
    ),
  );
  const height = rows ? HEADING + heights.reduce((sum, one) => sum + one, 0) : 0;
  return { cells, heights, slot, height };
}

export function drawRouteStrip(
  { sheet, palette, say, canToggle }: Drawing,
  { cells, heights, slot, height }: ReturnType<typeof routeStripOf>,
  top: number,
  day: number | null,
): void {
  const { stroke, ink } = palette;
  const box = { x: MARGIN, y: top, width: INNER, height };
  sheet.box(box, 6, { fill: '#ffffff', stroke, strokeWidth: 0.8 });
  const count = cells.filter(({ isRemoved }) => !isRemoved).length;
  const heading = count < 2 ? say('route') : say('routeOfStops', { count });
  const fromRight = sheet.isFromRight;
  const start = fromRight ? MARGIN + INNER - 8 : MARGIN + 8;
  const align = fromRight ? 'right' : 'left';
  sheet.write(heading, start, top + 11, 10, { colour: ink, align, isBold: true });
  cells.forEach(({ stop, isRemoved, isFirst, row, column, name, days }, i) => {
    const y = top + HEADING + heights.slice(0, row).reduce((sum, one) => sum + one, 0);
    // Read as the language is read: in Arabic the way begins at the right.
    const x = fromRight
      ? MARGIN + INNER - PADDING - (column + 1) * slot
      : MARGIN + PADDING + column * slot;
    const icon = stop.transportation_mode_icon || (isFirst ? '📍' : fromRight ? '←' : '→');
    const center = { align: 'center', isStruck: isRemoved } as const;
    sheet.write(icon, x + slot / 2, y + ICON / 2, 13, { colour: stroke, align: 'center' });
    const colour = isRemoved ? GREY : '#374151';
    const below = sheet.block(name, x + 3, y + ICON, slot - 6, { ...center, colour });
    sheet.block(days, x + 3, below, slot - 6, { align: 'center', colour: '#6b7280' });
    if (!canToggle) return;
    sheet.press({
      id: `details-table-stop-${isRemoved ? 'restore' : 'remove'}-${i}`,
      x,
      y,
      width: slot,
      height: heights[row],
      label: say(isRemoved ? 'restore' : 'remove', { name: stop.label! }),
      press: { kind: 'stop', day: stop.day_index ?? day, name: stop.label!, kept: isRemoved },
    });
  });
}
