import { createStateStore } from '@/core/tools/createStateStore';
import { clock } from '@/platform/clock/clock';
import { everyFrame } from '@/platform/clock/frames';

import type { Film, FilmFrame, FilmPlayer, FilmState } from './film.types';
import { frameAt, momentAt } from './filmFrame';
import { isUnderWay } from './isUnderWay';
import { stopwatch } from './stopwatch';

/** For the map and the ways. A film with straight lines is better than none. */
const LONGEST_WAIT_MS = 3000;
/** Beside the time at the last stop. */
const BEFORE_LOOP_MS = 2000;

/** Names a film by what is seen of it: the same route may come in new objects. */
const looksOf = ({ stops, legs, path, isWhole }: Film): string =>
  JSON.stringify([
    stops.map(({ name, position }) => [name, position]),
    legs.map(({ icon }) => icon),
    path.length,
    isWhole,
  ]);

/**
 * Plays a film. All that is seen follows from the time that has run: `look` may come late or twice,
 * and finds the same. With `loop` the film begins anew after each end.
 */
export function createFilmPlayer(first: Film, { loop = false } = {}): FilmPlayer {
  const store = createStateStore<FilmState>(
    { film: first, status: 'ready', stop: -1, isMoving: false, run: 0 },
    { name: 'Film' },
  );
  const watch = stopwatch();
  const listeners = new Set<(frame: FilmFrame) => void>();
  let newest = first;
  let isMapDrawn = false;
  let forgetTimer = () => {};
  let endFrames: (() => void) | null = null;

  const time = () => Math.min(watch.read(), store.state.film.duration);
  const at = () => frameAt(store.state.film, time());

  function tell(): void {
    const frame = at();
    for (const listener of [...listeners]) listener(frame);
  }

  function wakeIn(ms: number, wake: () => void): void {
    forgetTimer();
    forgetTimer = clock.after(ms, wake);
  }

  function put(change: Partial<FilmState>): void {
    const before = store.state;
    const after = { ...before, ...change };
    const fields = Object.keys(change) as (keyof FilmState)[];
    if (fields.some((field) => before[field] !== after[field])) store.replaceState(after);
  }

  /** Frames are drawn only while something moves and somebody watches it. */
  function drawFrames(): void {
    const isDrawn = store.state.status === 'playing' && listeners.size > 0;
    if (isDrawn) endFrames ??= everyFrame(tell);
    else {
      endFrames?.();
      endFrames = null;
    }
  }

  function enter(status: FilmState['status']): void {
    forgetTimer();
    watch.run(status === 'playing');
    put({ status });
    drawFrames();
  }

  function look(): void {
    const { film, status } = store.state;
    const moment = momentAt(film, time());
    if (!moment) return;
    const isPlaying = status === 'playing';
    const isOver = isPlaying && time() >= film.duration;
    put({
      stop: 'leg' in moment ? moment.leg : moment.stop,
      isMoving: isPlaying && 'leg' in moment,
    });
    if (isOver) end();
    else if (isPlaying) wakeIn(moment.to - time(), look);
  }

  function end(): void {
    enter('ended');
    tell();
    if (loop) wakeIn(BEFORE_LOOP_MS, restart);
  }

  function begin(): void {
    enter('playing');
    look();
  }

  function beginWhenReady(): void {
    // Who has set off has waited already.
    if (time() > 0 || (isMapDrawn && store.state.film.isWhole)) return begin();
    enter('starting');
    wakeIn(LONGEST_WAIT_MS, begin);
  }

  function rewind(): void {
    watch.set(0);
    put({ film: newest, stop: -1, isMoving: false, run: store.state.run + 1 });
    tell();
  }

  function restart(): void {
    rewind();
    if (store.state.film.stops.length) beginWhenReady();
  }

  return {
    getState: store.getState,
    subscribe: store.subscribeVoid,
    at,
    onFrame(listener) {
      listeners.add(listener);
      drawFrames();
      return () => {
        listeners.delete(listener);
        drawFrames();
      };
    },
    play() {
      const { film } = store.state;
      if (isUnderWay(store.state) || !film.stops.length) return;
      if (time() >= film.duration) restart();
      else beginWhenReady();
    },
    pause() {
      const { status, stop } = store.state;
      enter(!isUnderWay(store.state) ? status : stop < 0 ? 'ready' : 'paused');
      put({ isMoving: false });
    },
    seek(progress) {
      const { film, status } = store.state;
      watch.set(Math.max(0, Math.min(1, progress)) * film.duration);
      if (status === 'ready' || status === 'ended') enter('paused');
      look();
      tell();
    },
    restart,
    mapIsDrawn() {
      isMapDrawn = true;
      if (store.state.status === 'starting' && store.state.film.isWhole) begin();
    },
    show(film) {
      if (looksOf(film) === looksOf(newest)) return;
      newest = film;
      const { status, film: shown } = store.state;
      // Nothing of it is seen until the traveller sets off.
      if (time() >= (shown.moments[0]?.to ?? 1)) return;
      put({ film });
      tell();
      if (status === 'starting' && isMapDrawn && film.isWhole) begin();
    },
  };
}
