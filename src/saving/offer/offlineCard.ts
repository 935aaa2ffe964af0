/*
 * Turns the download state of one trip into the model of its card. The phase is settled first,
 * then the parts common to the builders, and one of three builders makes the card from both.
 */
import type { RunPart } from '../run/offlineRun.types';
import { cardParts, type TripFacts } from './cardParts';
import { doneCard } from './doneCard';
import { idleCard } from './idleCard';
import type { OfflineCardModel } from './offlineCard.types';
import type { OfflineDownloadState } from './offlineDownloadState';
import { runningCard } from './runningCard';

function phaseOf(state: OfflineDownloadState): OfflineCardModel['phase'] {
  const { trip, assistant, photo, voice, withNuvi, run } = state;
  const parts = [trip, assistant?.part, photo, voice, withNuvi?.photo, withNuvi?.voice];
  // A running part is enough without a run, and it outranks a paused run: if the photo part still
  // runs, the card says 'downloading'.
  if (run?.status === 'running' || parts.some((part) => part?.status === 'running'))
    return 'downloading';
  if (run?.status === 'paused') return 'paused';
  return trip.status === 'ready' ? 'done' : 'idle';
}

/** Everything that the card says of a trip, with the extras that the traveller has ticked. */
export function buildOfflineCard(
  state: OfflineDownloadState,
  trip: TripFacts,
  selected: ReadonlySet<RunPart>,
): OfflineCardModel {
  const phase = phaseOf(state);
  const active = state.run?.status === 'finished' ? undefined : state.run;
  // While idle the ticks decide about the assistant. In the other phases only an unfinished run
  // can want it.
  const isWanted =
    phase === 'idle' ? selected.has('assistant') : !!active?.parts.includes('assistant');
  const parts = cardParts(state, trip, isWanted);
  if (phase === 'idle') return idleCard(state, parts, selected);
  return phase === 'done' ? doneCard(state, parts) : runningCard(phase, state, parts);
}
