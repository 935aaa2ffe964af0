import type { TripStop } from '../../../src/records/trip';
import { escapeHtml } from '../../planner/days/dayDetails';

/** The text of a day after its stops have changed: those that left it go, and new ones have a line. */
export function rewriteDetails(details: string, before: TripStop[], after: TripStop[]): string {
  const isIn = (stops: TripStop[], { stop_key }: TripStop) =>
    stops.some((stop) => stop.stop_key === stop_key);
  const lines = details.match(/<p>.*?<\/p>/gs) ?? [];
  const lineOf = ({ name }: TripStop) =>
    lines.findIndex((line) => line.split('</strong>')[0]!.includes(escapeHtml(name ?? '\0')));

  for (const gone of before.filter((stop) => !isIn(after, stop))) {
    const at = lineOf(gone);
    if (at >= 0) lines.splice(at, 1);
  }
  for (const [index, stop] of after.entries()) {
    if (isIn(before, stop)) continue;
    const text = `<p><strong>${escapeHtml(stop.name ?? '')}</strong> ${escapeHtml(stop.note ?? '')}</p>`;
    const previous = after.slice(0, index).findLast((other) => lineOf(other) >= 0);
    lines.splice(previous ? lineOf(previous) + 1 : 0, 0, text);
  }
  return lines.join('');
}
