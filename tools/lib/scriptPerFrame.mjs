const SCRIPT =
  /^(FunctionCall|EvaluateScript|TimerFire|EventDispatch|RunMicrotasks|MinorGC|MajorGC)$/;

/**
 * Milliseconds of script between one frame and the next, on the page's own thread, from the shortest
 * to the longest. The trace is one of "devtools.timeline".
 */
export function scriptPerFrame(trace) {
  const { traceEvents } = JSON.parse(trace.toString());
  const counts = new Map();
  for (const { name, pid, tid } of traceEvents) {
    const thread = `${pid} ${tid}`;
    if (name === 'PrePaint') counts.set(thread, (counts.get(thread) ?? 0) + 1);
  }
  const [thread] = [...counts].sort(([, a], [, b]) => b - a)[0];
  const own = traceEvents
    .filter(({ pid, tid }) => `${pid} ${tid}` === thread)
    .sort((a, b) => a.ts - b.ts);
  const frames = own.filter(({ name }) => name === 'PrePaint').map(({ ts }) => ts);
  const work = frames.map(() => 0);
  let frame = -1;
  let busyUntil = 0;
  for (const { name, ph, ts, dur, tdur } of own) {
    while (frames[frame + 1] <= ts) frame++;
    // What runs inside another piece of script is part of it.
    if (ph !== 'X' || !SCRIPT.test(name) || ts < busyUntil || frame < 0) continue;
    busyUntil = ts + dur;
    work[frame] += (tdur ?? dur) / 1000;
  }
  return work.sort((a, b) => a - b);
}
