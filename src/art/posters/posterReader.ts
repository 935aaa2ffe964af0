import {
  TRIP_SUMMARY_VARIANTS,
  type TripSummaryImage,
  type TripSummaryOverrides,
  type TripSummaryVariant,
} from '@/records/tripSummary';

import type { PosterCalls } from './posterCalls';
import type { PosterStore } from './posterDeskState';
import { marksOf } from './posterRules';
import { takeIn, wrote, type WrittenTexts } from './writtenTexts';

export interface TextMemory {
  get: () => Promise<WrittenTexts | null>;
  set: (texts: WrittenTexts) => Promise<void>;
}

const waitsForMap = (poster: TripSummaryImage): boolean => !!poster.waiting_for_map;

const kept = (error: unknown) => console.warn('[posters] The phone keeps no copy:', error);

/** For what a poster can do without. */
export const calmly = (reading: Promise<unknown>) =>
  reading.catch((error) => console.warn('[posters] no answer:', error));

/** Brings what the phone and the backend know of the posters of one scope. */
export function createPosterReader(store: PosterStore, calls: PosterCalls, memory: TextMemory) {
  /** Goes up whenever an order or a save begins or ends: answers that were asked for before are old. */
  let deeds = 0;
  let isRemembered = false;

  async function remember(): Promise<void> {
    if (isRemembered) return;
    const written = await memory.get();
    isRemembered = true;
    if (written) store.setState({ written });
  }

  const readStyle = async () => store.setState({ preview: await calls.style() });

  /** Answers whether all are done, or null when there is no answer that counts. */
  async function look(): Promise<boolean | null> {
    const asked = deeds;
    const { summaries, quota, overrides, all_done, all_complete } = await calls.status();
    if (asked !== deeds) return null;
    const posters = summaries ?? [];
    const { written, quota: before, posters: held, problems, unsure } = store.state;
    // Their map is painted by now, and the previews can show it.
    if (held.some(waitsForMap) && !posters.some(waitsForMap)) void calmly(readStyle());
    const taken = (one: TripSummaryVariant) => takeIn(written[one], posters, one, overrides?.[one]);
    const arrived = TRIP_SUMMARY_VARIANTS.filter(
      (one) => unsure[one] !== undefined && unsure[one] !== marksOf(posters, one),
    );
    store.setState({
      heard: true,
      posters,
      quota: quota ?? before,
      written: {
        itinerary_map: taken('itinerary_map'),
        details_table: taken('details_table'),
      },
      problems: { ...problems, ...Object.fromEntries(arrived.map((one) => [one, undefined])) },
      unsure: {},
    });
    return !!(all_done || all_complete);
  }

  /** All that has become of the posters until now. */
  async function newest(): Promise<void> {
    await remember();
    let isHeard = false;
    while (!isHeard) isHeard = (await look()) !== null;
  }

  return {
    remember,
    readStyle,
    readDefaults: async () => store.setState({ defaults: await calls.defaults() }),
    look,
    newest,

    /** A save replaces all that was written before, so it needs to know it. */
    ready: () => (store.state.heard ? remember() : newest()),

    /** Nothing that is read while the backend changes something counts. */
    async during<T>(change: () => Promise<T>): Promise<T> {
      deeds++;
      try {
        return await change();
      } finally {
        deeds++;
      }
    },

    /** Takes in what the backend has been told. */
    async write(variant: TripSummaryVariant, texts: TripSummaryOverrides): Promise<void> {
      const { written, posters } = store.state;
      store.setState({ written: { ...written, [variant]: wrote(texts, posters, variant) } });
      await memory.set(store.state.written).catch(kept);
    },
  };
}

export type PosterReader = ReturnType<typeof createPosterReader>;
