import { failureOf } from '@/core/client/failure';
import { seriesByKey } from '@/core/tools/series';
import {
  TRIP_SUMMARY_VARIANTS,
  type TripSummaryOverrides,
  type TripSummaryQuota,
  type TripSummaryVariant,
} from '@/records/tripSummary';

import { followPosters } from './followPosters';
import { orderPoster } from './orderPoster';
import type { PosterCalls } from './posterCalls';
import { createPosterStore } from './posterDeskState';
import { calmly, createPosterReader, type TextMemory } from './posterReader';
import { isBeingMade, refusalKey } from './posterRules';
import { createPosterSignature } from './posterSignature';

interface Memory {
  texts: TextMemory;
  signature: { get: () => Promise<string>; set: (text: string) => Promise<void> };
}

type Change = (before: TripSummaryOverrides) => TripSummaryOverrides;

/**
 * The posters of one trip or of one day: what is written on them, and how far they are. Each scope has
 * a desk of its own, so that no answer can reach another one's.
 */
export function createPosterDesk(calls: PosterCalls, memory: Memory) {
  const store = createPosterStore();
  const reader = createPosterReader(store, calls, memory.texts);
  const { follow, watch } = followPosters(reader.look);
  const signature = createPosterSignature({
    check: calls.checkSignature,
    last: memory.signature.get,
  });
  const inTurn = seriesByKey();

  const savedSignature = () =>
    TRIP_SUMMARY_VARIANTS.map((one) => store.state.written[one].texts.signature).find(Boolean);
  const followUnfinished = () => store.state.posters.some(isBeingMade) && follow();

  async function open(): Promise<void> {
    store.setState({ isLoading: true });
    await calmly(reader.remember());
    const { readStyle, readDefaults, look } = reader;
    await Promise.all([calmly(readStyle()), calmly(readDefaults()), calmly(look())]);
    if (store.state.heard) await calmly(signature.begin(savedSignature()));
    store.setState({ isLoading: false });
    followUnfinished();
  }

  /** One after another, each built on what the one before has saved. Fails when it isn't saved. */
  const edit = (variant: TripSummaryVariant, change: Change): Promise<void> =>
    inTurn(variant, async () => {
      await reader.ready();
      const next = change(store.state.written[variant].texts);
      await reader.during(async () => {
        await calls.save(variant, next);
        await reader.write(variant, next);
      });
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

  /** Has a poster made. A second press while the first is on its way does nothing. */
  async function make(variant: TripSummaryVariant): Promise<void> {
    const { ordering, problems } = store.state;
    if (ordering[variant]) return;
    store.setState({
      ordering: { ...ordering, [variant]: true },
      problems: { ...problems, [variant]: undefined },
    });
    try {
      await inTurn(variant, () => orderPoster({ store, calls, reader, textsToPrint }, variant));
      void calmly(reader.readDefaults());
      follow();
    } catch (error) {
      console.warn('[posters] not made:', error);
      const { data } = failureOf(error);
      const code = data.error ?? (Array.isArray(data.errors) ? data.errors[0] : null);
      store.setState({
        quota: (data.quota as TripSummaryQuota | undefined) ?? store.state.quota,
        problems: { ...store.state.problems, [variant]: refusalKey(code) },
      });
      if (store.state.unsure[variant] !== undefined) follow();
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
    readDefaults: () => calmly(reader.readDefaults()),
    /** After another map style was chosen. */
    async readStyle(): Promise<void> {
      await calmly(reader.readStyle());
      await calmly(reader.look());
      followUnfinished();
    },
    /** Reads all anew, and follows unfinished posters until the answer is called. */
    watch(): () => void {
      const leave = watch();
      void open();
      return leave;
    },
    reload: open,
  };
}

export type PosterDesk = ReturnType<typeof createPosterDesk>;
