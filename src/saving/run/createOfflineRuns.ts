import type { AssistantModel } from '@/assistant/assistantModels';
import { stopButton, type StopButton } from '@/core/downloads/downloadPaused';
import { isOnCostlyNetwork, untilUnmeteredWifi } from '@/core/downloads/unmeteredWifi';
import { createStateStore } from '@/core/tools/createStateStore';
import { tripKey, type TripRef } from '@/records/tripAddress';

import {
  LANGUAGE_PARTS,
  RUN_PARTS,
  type DownloadFailure,
  type OfflineDownloadRequest,
  type OfflineRun,
  type RunPart,
} from './offlineRun.types';
import { planRun, roomFor } from './planRun';
import { failureOfError } from './runFailure';
import type { RunPorts } from './runPorts';
import { saveAssistant, saveLanguages, saveTrip, type Outcome } from './runSteps';

/** One way through a run, from its start or a resume to its end or a pause. */
interface Pass {
  run: OfflineRun;
  isPaused: boolean;
  /** Nobody wants to hear of it any more: its trip or its account has gone. */
  isDropped: boolean;
  /** Ends its rest, with either of them. */
  stop: StopButton;
  /** The traveller has begun it where it may cost something. */
  overMobile: boolean;
  ended: Promise<OfflineRun>;
}

const newRun = (key: string, request: OfflineDownloadRequest, parts: RunPart[]): OfflineRun => ({
  key,
  status: 'running',
  parts,
  state: Object.fromEntries(parts.map((part) => [part, 'waiting'])),
  errors: {},
  bytes: {},
  partLanguages: {},
  request,
});

/** Saves trips with all that helps on the way, each in one go. */
export function createOfflineRuns(ports: RunPorts) {
  const runs = createStateStore<Record<string, OfflineRun>>({}, { name: 'OfflineRuns' });
  const passes = new Map<string, Pass>();

  function change(pass: Pass, fields: Partial<OfflineRun>): void {
    pass.run = { ...pass.run, ...fields };
    if (!pass.isDropped) runs.setState({ [pass.run.key]: pass.run });
  }

  function mark(pass: Pass, part: RunPart, { state, error }: Outcome): void {
    const { run } = pass;
    change(pass, {
      state: { ...run.state, [part]: state },
      ...(error && { errors: { ...run.errors, [part]: error } }),
    });
  }

  const pendingOf = ({ parts, state }: OfflineRun) =>
    parts.filter((part) => state[part] !== 'done');

  /** A trip that was saved before the pause, and that nobody has removed since. */
  async function isTripThere({ run }: Pass, before?: OfflineRun): Promise<boolean> {
    const wasSaved = before?.status === 'paused' && before.state.trip === 'done';
    return wasSaved && (await ports.trips.isSaved(run.request.trip).catch(() => true));
  }

  function refuse(pass: Pass, error: DownloadFailure): void {
    const pending = pendingOf(pass.run);
    const cancelled = Object.fromEntries(pending.map((part) => [part, 'cancelled']));
    change(pass, { status: 'finished', error, state: { ...pass.run.state, ...cancelled } });
    if (pending.includes('trip') && !pass.isDropped)
      ports.trips.noteRefused(pass.run.request.trip, error);
  }

  async function fetchParts(
    pass: Pass,
    model: AssistantModel | null,
    languages: readonly string[],
  ): Promise<void> {
    const { trip } = pass.run.request;
    const isStopped = () => pass.isPaused || pass.isDropped;
    const isNext = (part: RunPart) => pendingOf(pass.run).includes(part) && !isStopped();
    /** What is large and was begun on Wi-Fi waits for it. */
    const rest = async () => {
      if (pass.overMobile || !isOnCostlyNetwork()) return;
      change(pass, { waitsForWifi: true });
      await untilUnmeteredWifi(pass.stop);
      change(pass, { waitsForWifi: false });
    };
    if (isNext('trip')) {
      mark(pass, 'trip', { state: 'running' });
      mark(pass, 'trip', await saveTrip(ports, trip, isStopped));
    }
    if (model && isNext('assistant')) await rest();
    if (model && isNext('assistant')) {
      mark(pass, 'assistant', { state: 'running' });
      mark(pass, 'assistant', await saveAssistant(ports, model, isStopped, pass.overMobile));
    }
    if (LANGUAGE_PARTS.some(isNext)) await rest();
    const abilities = LANGUAGE_PARTS.filter(isNext);
    if (!abilities.length) return;
    const running = Object.fromEntries(abilities.map((part) => [part, 'running']));
    change(pass, { state: { ...pass.run.state, ...running } });
    const outcomes = await saveLanguages(ports, languages, abilities);
    abilities.forEach((part, i) => mark(pass, part, outcomes[i]));
  }

  async function go(pass: Pass, before?: OfflineRun): Promise<void> {
    pass.overMobile = isOnCostlyNetwork();
    const { request } = pass.run;
    const model = request.includeAssistant
      ? (request.assistantModel ?? (await ports.recommendedAssistant()))
      : null;
    // This phone can't run one.
    if (!model) change(pass, { parts: pass.run.parts.filter((part) => part !== 'assistant') });
    if (await isTripThere(pass, before)) mark(pass, 'trip', { state: 'done' });
    const { languages, ...plan } = await planRun(ports, pass.run, model);
    change(pass, plan);
    const pending = pendingOf(pass.run);
    if (pending.length) {
      const room = await ports.checkFreeSpace(await roomFor(ports, pass.run, pending, model));
      const { ok, bytesNeeded, bytesFree } = room;
      if (!ok)
        return refuse(pass, { kind: 'storage', bytesNeeded, bytesFree: bytesFree ?? undefined });
    }
    await fetchParts(pass, model, languages);
    const isWaiting = pass.run.parts.some((part) => pass.run.state[part] === 'waiting');
    change(pass, { status: pass.isPaused && isWaiting ? 'paused' : 'finished' });
    const states = pass.run.parts.map((part) => `${part}:${pass.run.state[part]}`);
    console.log(`[OfflineDownload] ${pass.run.key} ${pass.run.status}: ${states.join(', ')}`);
  }

  function begin(request: OfflineDownloadRequest): Promise<OfflineRun> {
    const key = tripKey(request.trip);
    const under = passes.get(key);
    if (under) return under.ended;
    const { includeTrip, includeAssistant, languageParts = [] } = request;
    const wanted: Record<RunPart, boolean> = {
      trip: includeTrip !== false,
      assistant: !!includeAssistant,
      photo: languageParts.includes('photo'),
      voice: languageParts.includes('voice'),
    };
    const before = runs.state[key];
    const run = newRun(
      key,
      request,
      RUN_PARTS.filter((part) => wanted[part]),
    );
    const pass: Pass = {
      run,
      isPaused: false,
      isDropped: false,
      stop: stopButton(),
      overMobile: false,
      ended: Promise.resolve(run),
    };
    passes.set(key, pass);
    change(pass, {});
    pass.ended = go(pass, before)
      .catch((error) => {
        console.warn('[OfflineDownload] run failed:', error);
        change(pass, { status: 'finished', error: failureOfError(error) });
      })
      .then(() => {
        if (passes.get(key) === pass) passes.delete(key);
        return pass.run;
      });
    return pass.ended;
  }

  const getOfflineRun = (trip: TripRef): OfflineRun | null => runs.state[tripKey(trip)] ?? null;

  function drop(keys: string[]): void {
    for (const key of keys) {
      const pass = passes.get(key);
      if (pass) pass.isDropped = true;
      pass?.stop.press();
      passes.delete(key);
    }
    runs.replaceState(
      Object.fromEntries(Object.entries(runs.state).filter(([key]) => !keys.includes(key))),
    );
  }

  return {
    /** Ends when the run does, or is paused. Never fails. A run that is under way is joined as it is. */
    downloadForOffline: begin,

    /** Keeps what has arrived. Without a run, stops what is on its way for the trip. */
    async pauseOfflineDownload(trip: TripRef): Promise<void> {
      const pass = passes.get(tripKey(trip));
      if (pass) pass.isPaused = true;
      pass?.stop.press();
      const isOn = (part: RunPart) => pass?.run.state[part] === 'running';
      if (pass ? isOn('trip') : ports.trips.isRunning(trip)) ports.trips.pause(trip);
      if (pass ? isOn('assistant') : ports.assistant.isDownloading())
        await ports.assistant
          .pauseDownload()
          .catch((error) =>
            console.warn('[OfflineDownload] could not pause the assistant:', error),
          );
    },

    /** Goes on with a paused run; any other is answered as it stands. */
    async resumeOfflineDownload(trip: TripRef): Promise<OfflineRun | null> {
      const run = getOfflineRun(trip);
      return run?.status === 'paused' ? begin(run.request) : run;
    },

    /** For a trip that leaves the phone: what has not begun for it never does. */
    forgetOfflineRun: (trip: TripRef): void => drop([tripKey(trip)]),
    forgetOfflineRuns: (): void => drop([...passes.keys(), ...Object.keys(runs.state)]),

    getOfflineRun,
    /** By their trips' keys; the same object until something changes. */
    getOfflineRuns: runs.getState,
    subscribeToOfflineRuns: runs.subscribeVoid,
  };
}
