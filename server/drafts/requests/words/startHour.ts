import { asks } from './changeWords';
import { clocksSaid } from './hourAsked';

const [EARLIEST, LATEST] = [360, 900];

/** The hour at which days shall begin, in minutes after midnight: "start at 11". */
export function startHour(plain: string): number | null {
  if (!asks(plain, 'begin', 'lateStart')) return null;
  const found = clocksSaid(plain).find(({ at }) => at >= EARLIEST && at <= LATEST);
  return found?.at ?? null;
}
