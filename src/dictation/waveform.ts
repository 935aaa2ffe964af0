/** Milliseconds from one bar to the next. */
export const WAVEFORM_TICK_MS = 90;
const BAR = 3;
const GAP = 3;

export const barCountFor = (width: number) => Math.max(0, Math.floor((width + GAP) / (BAR + GAP)));

/** Quiet voices are drawn taller than they are, so that one sees them. */
export const barHeightFor = (level: number) =>
  Math.max(0.12, Math.sqrt(Math.min(1, Math.max(0, level))));

/** For recognisers that don't tell how loud it is: the bars move all the same. */
export const syntheticLevel = (tick: number) =>
  Math.min(
    1,
    0.1 + 0.7 * (0.55 * Math.abs(Math.sin(0.45 * tick)) + 0.25 * Math.abs(Math.sin(1.7 * tick))),
  );
