import { clocksIn } from '../../../src/wording/clocks';
import { asks } from './changeWords';

/** "At 11" is an hour when something starts. */
const bareHour = /(?<!\p{L})(?:at|before|um|vor|a las|الساعه) (\d{1,2})(?![\d:.]| ?\p{L}*\d)/u;
const [EARLIEST, LATEST] = [360, 900];

/** The hour at which days shall begin, in minutes after midnight, and the request without it. */
export function startHour(plain: string): { minutes: number; rest: string } | null {
  if (!asks(plain, 'begin', 'lateStart')) return null;
  const bare = bareHour.exec(plain);
  const [clock] = clocksIn(plain);
  const { index, length, minutes } =
    clock ?? (bare ? { index: bare.index, length: bare[0].length, minutes: +bare[1]! * 60 } : {});
  if (minutes === undefined || minutes < EARLIEST || minutes > LATEST) return null;
  return { minutes, rest: `${plain.slice(0, index)} ${plain.slice(index! + length!)}`.trim() };
}
