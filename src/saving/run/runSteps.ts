/*
 * Carries out the parts of a run, with one function each for the trip, the assistant and the
 * languages, and tells how they ended as an Outcome. Errors thrown by the downloads become failed
 * outcomes. For the assistant and the languages the state found afterwards decides, not the call
 * that returned, since another run or the phone itself may have fetched what was asked for.
 * isPaused is asked at the moment of stopping, to tell a pause from a cancellation.
 */
import { ASSISTANT_MODELS, type AssistantModel } from '@/assistant/assistantModels';
import type { Ability, LanguageNeeds } from '@/languages/languageNeeds';

import { isPending } from './languagePicture';
import type { DownloadFailure, OfflineTrip, RunPartState } from './offlineRun.types';
import { failureOfError, failureOfTrip } from './runFailure';
import type { RunPorts } from './runPorts';

export interface Outcome {
  state: RunPartState;
  error?: DownloadFailure;
}
/** Whether the traveller has paused the run. */
type IsPaused = () => boolean;

/**
 * One object shared by all parts that end well, so it must not be changed in place.
 */
const DONE: Outcome = { state: 'done' };
const failed = (error: DownloadFailure): Outcome => ({ state: 'failed', error });
const stopped = (isPaused: IsPaused): Outcome => ({ state: isPaused() ? 'waiting' : 'cancelled' });

export async function saveTrip(
  { trips }: RunPorts,
  { name, ...trip }: OfflineTrip,
  isPaused: IsPaused,
): Promise<Outcome> {
  const { id, type, userId, shareToken } = trip;
  try {
    const result = await trips.start(
      { id, type, userId, shareToken },
      { tripName: name || undefined },
    );
    if (result.success) return DONE;
    return result.cancelled ? stopped(isPaused) : failed(failureOfTrip(result));
  } catch (error) {
    return failed(failureOfError(error));
  }
}

const isBusy = ({ assistant }: RunPorts) =>
  ASSISTANT_MODELS.some((model) => assistant.getState()[`${model}State`] === 'downloading');

/** The phone fetches one model at a time, whoever has asked for it. */
function untilIdle(ports: RunPorts): Promise<void> {
  return new Promise((resolve) => {
    // Does nothing yet, so that look may call it even if the manager were to call back before
    // onStateChange returns. The look below then ends the subscription.
    let stop = () => {};
    const look = () => {
      if (isBusy(ports)) return;
      stop();
      resolve();
    };
    stop = ports.assistant.onStateChange(look);
    // Without this look, an idle phone would leave the promise waiting for a change that may not
    // come.
    look();
  });
}

export async function saveAssistant(
  ports: RunPorts,
  model: AssistantModel,
  isPaused: IsPaused,
  overMobile: boolean,
): Promise<Outcome> {
  const { assistant } = ports;
  const isThere = () => assistant.getState()[`${model}State`] === 'ready';
  async function activate(): Promise<Outcome> {
    // A failed switch is only logged: the model lies on the phone, so the part still counts as
    // done.
    if (assistant.getState().activeModel !== model)
      await assistant
        .setActiveModel(model)
        .catch((error) =>
          console.warn('[OfflineDownload] could not switch to the new assistant:', error),
        );
    return DONE;
  }
  try {
    await assistant.initialize();
    if (isThere()) return await activate();
    if (isPaused()) return stopped(isPaused);
    // If a model is already being fetched, no second download is begun, and the wait below follows
    // the one under way.
    if (!isBusy(ports)) await assistant.downloadModel(model, { overMobile });
  } catch (error) {
    const failure = failureOfError(error);
    // Another run was a moment faster.
    if (!isThere() && failure.kind !== 'busy') return failed(failure);
  }
  await untilIdle(ports);
  return isThere() ? activate() : stopped(isPaused);
}

/** What is left to fetch. A pack that the phone has been asked for comes by itself. */
function leftOf({ languages, missing }: LanguageNeeds, part: Ability): string[] {
  const coming = languages.filter((one) => isPending(one[part])).map(({ language }) => language);
  // With 'fr' and 'ja' missing and 'ja' on its way from the phone, only 'ja' is taken out and
  // ['fr'] is left.
  return missing[part].filter((language) => !coming.includes(language));
}

function outcomeOf(needs: LanguageNeeds | null, part: Ability): Outcome {
  if (!needs || !leftOf(needs, part).length) return DONE;
  // The first language in the error state speaks for the whole part. Without one, the kind of the
  // overall error is used, or 'unknown'.
  const broken = needs.languages.map((one) => one[part]).find(({ state }) => state === 'error');
  if (broken?.state === 'error') return failed({ ...broken.error });
  return failed({ kind: needs.error?.kind ?? 'unknown' });
}

export function readNeeds(
  { languages: support }: RunPorts,
  languages: readonly string[],
): LanguageNeeds | null {
  try {
    return support.needsFor(languages);
  } catch {
    return null;
  }
}

/** The phone may take ten minutes for its own packs, and nobody needs to wait for them. */
function untilOnlyPending(
  ports: RunPorts,
  languages: readonly string[],
  parts: readonly Ability[],
) {
  let stop = () => {};
  const arrived = new Promise<void>((resolve) => {
    stop = ports.languages.subscribe(() => {
      const needs = readNeeds(ports, languages);
      const isSettled = needs && parts.every((part) => !leftOf(needs, part).length);
      if (isSettled) resolve();
    });
  });
  // The caller has to call stop, or the subscription outlives the wait.
  return { arrived, stop };
}

/**
 * The outcomes come in the order of the given parts. One thrown error counts for all of them,
 * because a single download serves them together.
 */
export async function saveLanguages(
  ports: RunPorts,
  languages: readonly string[],
  parts: readonly Ability[],
): Promise<Outcome[]> {
  const pending = untilOnlyPending(ports, languages, parts);
  try {
    // The wait ends when the download does, or earlier, once only packs that the phone fetches by
    // itself are left. The race does not end the download, which may go on afterwards.
    await Promise.race([ports.languages.download(languages, parts), pending.arrived]);
  } catch (error) {
    return parts.map(() => failed(failureOfError(error)));
  } finally {
    pending.stop();
  }
  const needs = readNeeds(ports, languages);
  return parts.map((part) => outcomeOf(needs, part));
}
