/*
 * Turns a request into numbers: which languages a run covers, how many bytes each of its parts
 * takes, and how much room the pending parts still need. planRun gives its result in the shape of
 * OfflineRun fields, and roomFor works from the bytes of the run it is handed, counting a part
 * without a number as 0.
 */
import { MODEL_CONFIGS, type AssistantModel } from '@/assistant/assistantModels';
import { estimateTripDownloadBytes } from '@/core/downloads/freeSpace';
import { tripSpeechLanguages } from '@/languages/tripLanguages';

import { languageAssistant, languagesForAssistant } from './assistantLanguages';
import { LANGUAGE_PARTS, type OfflineRun, type RunPart } from './offlineRun.types';
import type { RunPorts } from './runPorts';
import { readNeeds } from './runSteps';

/** What a copy that is there takes for its changes. */
const UPDATE_BYTES = 50 * 1_048_576;

async function languagesOf(
  ports: RunPorts,
  { request }: OfflineRun,
  model: AssistantModel | null,
): Promise<readonly string[]> {
  if (request.languages) return request.languages;
  const own = await ports.userLanguage().catch(() => null);
  // With 'nuvi' in the run the languages are chosen for it, even if it is not on the phone yet.
  // Otherwise the present state of the assistant decides.
  const fetched = model === 'nuvi' ? model : languageAssistant(ports.assistant.getState());
  return languagesForAssistant(tripSpeechLanguages(request.trip, own), fetched).offline;
}

/** Works out the languages of a run, and how much each part of it takes. */
export async function planRun(ports: RunPorts, run: OfflineRun, model: AssistantModel | null) {
  const { request, parts } = run;
  const languages = await languagesOf(ports, run, model);
  const abilities = LANGUAGE_PARTS.filter((part) => parts.includes(part));
  if (abilities.length) await ports.languages.initialize();
  const needs = abilities.length ? readNeeds(ports, languages) : null;
  // A check that fails counts as not saved, so the estimate by days is used.
  const isUpdate =
    parts.includes('trip') && (await ports.trips.isSaved(request.trip).catch(() => false));

  const estimates: Record<RunPart, () => number> = {
    trip: () => (isUpdate ? UPDATE_BYTES : estimateTripDownloadBytes(request.trip.dayCount)),
    assistant: () => (model ? MODEL_CONFIGS[model].file.bytes : 0),
    photo: () => needs?.bytes.photo ?? 0,
    voice: () => needs?.bytes.voice ?? 0,
  };
  function bytesOf(part: RunPart): number {
    const told = request.bytes?.[part];
    // The size that the traveller was told wins, even when it is 0. A missing, negative or
    // non-finite number falls back to the estimate.
    return told !== undefined && Number.isFinite(told) && told >= 0 ? told : estimates[part]();
  }
  // With nothing missing, or needs that could not be read, the part names all languages of the run
  // instead of none.
  const languagesFor = (part: (typeof LANGUAGE_PARTS)[number]) =>
    needs?.missing[part].length ? needs.missing[part] : languages;
  return {
    languages,
    bytes: Object.fromEntries(parts.map((part) => [part, bytesOf(part)])),
    partLanguages: Object.fromEntries(abilities.map((part) => [part, [...languagesFor(part)]])),
  } satisfies Partial<OfflineRun> & { languages: readonly string[] };
}

/** What lies on the phone already needs no more room. */
export async function roomFor(
  { assistant }: RunPorts,
  { bytes }: OfflineRun,
  pending: readonly RunPart[],
  model: AssistantModel | null,
): Promise<number> {
  const sum = pending.reduce((total, part) => total + (bytes[part] ?? 0), 0);
  if (!model || !pending.includes('assistant')) return sum;
  const whole = bytes.assistant ?? 0;
  if (assistant.getState()[`${model}State`] === 'ready') return sum - whole;
  const paused = await assistant.hasPausedDownload().catch(() => null);
  // Only the share still to come counts: with 1000 bytes in all, 400 of them for the assistant and
  // a paused progress of 0.25, the room is 1000 - 100 = 900.
  return paused?.model === model ? sum - whole * paused.progress : sum;
}
