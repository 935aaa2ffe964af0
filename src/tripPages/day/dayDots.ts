export interface DayDot {
  /** From 0. Null stands for a run of days without dots. */
  day: number | null;
  size: 'small' | 'normal' | 'current';
}

const ALL_SHOWN = 7;

/** The strip of days: all of a short trip; of a long one its ends and what lies around today. */
export function dayDots(current: number, total: number): DayDot[] {
  const dots: DayDot[] = [];
  const isNear = (day: number) => total <= ALL_SHOWN || Math.abs(day - current) <= 1;
  const isShown = (day: number) => isNear(day) || day < 2 || day >= total - 2;
  for (let day = 0; day < total; day++) {
    // A mark for a single day would take the room of its dot.
    const stands = isShown(day) || (isShown(day - 1) && isShown(day + 1));
    if (stands)
      dots.push({ day, size: day === current ? 'current' : isNear(day) ? 'normal' : 'small' });
    else if (dots.at(-1)?.day !== null) dots.push({ day: null, size: 'small' });
  }
  return dots;
}
