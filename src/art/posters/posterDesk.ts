import { failureOf } from '@/core/client/failure';
import { createStateStore } from '@/core/tools/createStateStore';
import { seriesByKey } from '@/core/tools/series';
import {
  TRIP_SUMMARY_VARIANTS,
  type TripSummaryDefaults,
  type TripSummaryImage,
  type TripSummaryOverrides,
  type TripSummaryQuota,
  type TripSummaryStylePreview,
  type TripSummaryVariant,
} from '@/records/tripSummary';
import { clock } from '@/platform/clock/clock';

import type { PosterCalls } from './posterCalls';
import {
  isBeingMade,
  mergePosters,
  posterFor,
  POLL_INTERVAL_SEQUENCE_MS,
  refusalKey,
  type RefusalKey,
} from './posterRules';
import { createPosterSignature } from './posterSignature';
import { nothingWritten, takeIn, wrote, type WrittenTexts } from './writtenTexts';

export interface PosterDeskState {
  /** Whether the backend has said what there is. Nothing is written or made before. */
  heard: boolean;
  isLoading: boolean;
  preview: TripSummaryStylePreview | null;
  defaults: TripSummaryDefaults | null;
  posters: readonly TripSummaryImage[];
  quota: TripSummaryQuota | null;
  written: WrittenTexts;
  ordering: Partial<Record<TripSummaryVariant, true>>;
  problems: Partial<Record<TripSummaryVariant, RefusalKey>>;
}

interface Memory {
  texts: { get: () => Promise<WrittenTexts | null>; set: (texts: WrittenTexts) => Promise<void> };
  signature: { get: () => Promise<string>; set: (text: string) => Promise<void> };
}

const waitsForMap = (poster: TripSummaryImage): boolean => !!poster.waiting_for_map;

type Change = (before: TripSummaryOverrides) => TripSummaryOverrides;

const kept = (error: unknown) => console.warn('[posters] The phone keeps no copy:', error);

/**
 * The posters of one trip or of one day: what is written on them, and how far they are. Each scope has
 * a desk of its own, so that no answer can reach another one's.
 */
export function createPosterDesk(calls: PosterCalls, memory: Memory) {
  const store = createStateStore<PosterDeskState>(
    {
      heard: false,
      isLoading: true,
      preview: null,
      defaults: null,
      posters: [],
      quota: null,
      written: nothingWritten(),
      ordering: {},
      problems: {},
    },
    { name: 'posterDesk' },
  );
  const signature = createPosterSignature({
    check: calls.checkSignature,
    last: memory.signature.get,
  });
  const inTurn = seriesByKey();
  /** Goes up whenever an order or a save begins or ends: answers that were asked for before are old. */
  let deeds = 0;
  let isRemembered = false;
  let watchers = 0;
  let stopWaiting = () => {};
  /** Posters as they were before an order whose answer was lost. */
  const unsure = new Map<TripSummaryVariant, string>();

  const marks = (variant: TripSummaryVariant) =>
    JSON.stringify(
      store.state.posters
        .filter((one) => one.variant === variant)
        .map(({ id, status, image_url }) => [id, status, image_url]),
    );

  async function remember(): Promise<void> {
    if (isRemembered) return;
    const written = await memory.texts.get();
    isRemembered = true;
    if (written) store.setState({ written });
  }

  async function write(variant: TripSummaryVariant, texts: TripSummaryOverrides): Promise<void> {
    const { written, posters } = store.state;
    store.setState({ written: { ...written, [variant]: wrote(texts, posters, variant) } });
    await memory.texts.set(store.state.written).catch(kept);
  }

  /** Answers whether all are done, or null when there is no answer that counts. */
  async function look(): Promise<boolean | null> {
    const asked = deeds;
    const { summaries, quota, overrides, all_done, all_complete } = await calls.status();
    if (asked !== deeds) return null;
    const posters = summaries ?? [];
    const { written, quota: before, posters: held } = store.state;
    // Their map is painted by now, and the previews can show it.
    if (held.some(waitsForMap) && !posters.some(waitsForMap)) void calmly(readStyle());
    const taken = (one: TripSummaryVariant) => takeIn(written[one], posters, one, overrides?.[one]);
    store.setState({
      heard: true,
      posters,
      quota: quota ?? before,
      written: {
        itinerary_map: taken('itinerary_map'),
        details_table: taken('details_table'),
      },
    });
    for (const [variant, marksBefore] of unsure) {
      const { problems } = store.state;
      if (marksBefore !== marks(variant))
        store.setState({ problems: { ...problems, [variant]: undefined } });
    }
    unsure.clear();
    return !!(all_done || all_complete);
  }

  const readStyle = async () => store.setState({ preview: await calls.style() });
  const readDefaults = async () => store.setState({ defaults: await calls.defaults() });
  const calmly = (reading: Promise<unknown>) =>
    reading.catch((error) => console.warn('[posters] no answer:', error));

  const savedSignature = () =>
    TRIP_SUMMARY_VARIANTS.map((one) => store.state.written[one].texts.signature).find(Boolean);

  async function open(): Promise<void> {
    store.setState({ isLoading: true });
    await calmly(remember());
    await Promise.all([calmly(readStyle()), calmly(readDefaults()), calmly(look())]);
    if (store.state.heard) await calmly(signature.begin(savedSignature()));
    store.setState({ isLoading: false });
  }

  /** A save replaces all that was written before, so it needs to know it. */
  async function ready(): Promise<void> {
    await remember();
    while (!store.state.heard) await look();
  }

  function follow(step = 0): void {
    stopWaiting();
    if (!watchers) return;
    const last = POLL_INTERVAL_SEQUENCE_MS.length - 1;
    const wait = POLL_INTERVAL_SEQUENCE_MS[Math.min(step, last)];
    stopWaiting = clock.after(wait!, () => {
      void look()
        .catch(() => null)
        .then((isDone) => isDone || !watchers || follow(step + 1));
    });
  }
  const followUnfinished = () => store.state.posters.some(isBeingMade) && follow();

  /** One after another, each built on what the one before has saved. Fails when it isn't saved. */
  const edit = (variant: TripSummaryVariant, change: Change): Promise<void> =>
    inTurn(variant, async () => {
      await ready();
      const next = change(store.state.written[variant].texts);
      deeds++;
      try {
        await calls.save(variant, next);
        await write(variant, next);
      } finally {
        deeds++;
      }
    });

  /** With the signature that the traveller sees, saved or not. */
  async function textsToPrint(variant: TripSummaryVariant): Promise<TripSummaryOverrides> {
    const shown = await signature.toPrint();
    const { texts } = store.state.written[variant];
    return shown === null || shown === (texts.signature ?? '')
      ? texts
      : { ...texts, signature: shown };
  }

  /** Saves the signature for both posters. One that isn't saved is printed all the same. */
  async function sign(): Promise<void> {
    if (!(await signature.check())) return;
    const text = signature.store.state.text.trim();
    await memory.signature.set(text);
    await Promise.all(
      TRIP_SUMMARY_VARIANTS.map((one) =>
        calmly(edit(one, (before) => ({ ...before, signature: text }))),
      ),
    );
  }

  async function order(variant: TripSummaryVariant): Promise<void> {
    const lost = unsure.get(variant);
    await ready();
    const before = marks(variant);
    // The last order has arrived after all.
    if (lost !== undefined && lost !== before) return;
    const { posters: known, preview } = store.state;
    if (isBeingMade(posterFor(known, variant, preview))) return;
    const texts = await textsToPrint(variant);
    deeds++;
    try {
      const answer = await calls.make(variant, texts);
      const { posters, quota } = store.state;
      store.setState({
        posters: mergePosters(posters, answer?.summaries ?? []),
        quota: answer?.quota ?? quota,
      });
      await write(variant, texts);
    } catch (error) {
      const { status } = failureOf(error);
      if (status !== null && status < 500) throw error;
      unsure.set(variant, before);
      store.setState({ heard: false });
      deeds++;
      await ready();
      if (before === marks(variant)) throw error;
    } finally {
      deeds++;
    }
  }

  /** Has a poster made. A second press while the first is on its way does nothing. */
  async function make(variant: TripSummaryVariant): Promise<void> {
    const { ordering, problems } = store.state;
    if (ordering[variant]) return;
    store.setState({
      ordering: { ...ordering, [variant]: true },
      problems: { ...problems, [variant]: undefined },
    });
    try {
      await inTurn(variant, () => order(variant));
      void calmly(readDefaults());
      follow();
    } catch (error) {
      console.warn('[posters] not made:', error);
      const { data } = failureOf(error);
      const code = data.error ?? (Array.isArray(data.errors) ? data.errors[0] : null);
      store.setState({
        quota: (data.quota as TripSummaryQuota | undefined) ?? store.state.quota,
        problems: { ...store.state.problems, [variant]: refusalKey(code) },
      });
      if (unsure.has(variant)) follow();
    } finally {
      store.setState({ ordering: { ...store.state.ordering, [variant]: undefined } });
    }
  }

  return {
    store,
    edit,
    make,
    signature,
    sign,
    readDefaults: () => calmly(readDefaults()),
    /** After another map style was chosen. */
    async readStyle(): Promise<void> {
      await calmly(readStyle());
      await calmly(look());
      followUnfinished();
    },
    /** Reads all anew, and follows unfinished posters until the answer is called. */
    watch(): () => void {
      watchers++;
      void open().then(followUnfinished);
      return () => {
        watchers--;
        if (!watchers) stopWaiting();
      };
    },
    reload: () => open().then(followUnfinished),
  };
}

export type PosterDesk = ReturnType<typeof createPosterDesk>;
