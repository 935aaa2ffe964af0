import { failureOf } from '@/core/client/failure';
import type { TripSummaryOverrides, TripSummaryVariant } from '@/records/tripSummary';

import type { PosterCalls } from './posterCalls';
import type { PosterStore } from './posterDeskState';
import type { PosterReader } from './posterReader';
import { finishedImage, isBeingMade, marksOf, mergePosters, posterFor } from './posterRules';

interface Desk {
  store: PosterStore;
  calls: PosterCalls;
  reader: PosterReader;
  textsToPrint: (variant: TripSummaryVariant) => Promise<TripSummaryOverrides>;
}

/**
 * Has one poster made, and only one, though answers get lost and other phones order, too. Only who sees
 * a finished one asks for another. Fails when it isn't made.
 */
export async function orderPoster(
  { store, calls, reader, textsToPrint }: Desk,
  variant: TripSummaryVariant,
): Promise<void> {
  const marks = () => marksOf(store.state.posters, variant);
  const poster = () => posterFor(store.state.posters, variant, store.state.preview);
  const isSeen = !!finishedImage(poster());
  const lost = store.state.unsure[variant];
  await reader.newest();
  const before = marks();
  // The last order has arrived after all.
  if (lost !== undefined && lost !== before) return;
  if (isBeingMade(poster()) || (!isSeen && finishedImage(poster()))) return;
  const texts = await textsToPrint(variant);
  try {
    await reader.during(async () => {
      const answer = await calls.make(variant, texts);
      const { posters, quota } = store.state;
      store.setState({
        posters: mergePosters(posters, answer?.summaries ?? []),
        quota: answer?.quota ?? quota,
      });
      await reader.write(variant, texts);
    });
  } catch (error) {
    const { status } = failureOf(error);
    if (status !== null && status < 500) throw error;
    store.setState({ heard: false, unsure: { ...store.state.unsure, [variant]: before } });
    await reader.ready();
    if (before === marks()) throw error;
  }
}
