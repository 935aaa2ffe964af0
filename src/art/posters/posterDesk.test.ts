/*
 * Runs the poster desk against a backend that can lose answers, on a clock that the tests move by
 * hand. Two short tests fix what happens when another phone has ordered and when the phone has
 * forgotten its texts. The long one lets a trip and a day write, order and start again at random,
 * then lets all settle and compares the last print of each poster with what was saved.
 */
import { dice } from '@/core/outbox/mortalPhone.testkit';
import { TRIP_SUMMARY_VARIANTS, type TripSummaryVariant } from '@/records/tripSummary';
import { clock } from '@/platform/clock/clock';

import { lossyBackend } from './lossyBackend.testkit';
import { writeArea } from './posterAreas';
import { createPosterDesk, type PosterDesk } from './posterDesk';
import { isBeingMade, posterFor } from './posterRules';
import type { WrittenTexts } from './writtenTexts';

const SEEDS = 5;

beforeEach(() => jest.spyOn(console, 'warn').mockImplementation());

/** A trip or a day on a phone that may be switched off. */
function scopeOf(name: string, random: () => number) {
  const backend = lossyBackend(random);
  // What the phone keeps from one desk to the next, as JSON, so that a new desk shares no object
  // with the old one.
  let stored = 'null';
  const start = () =>
    createPosterDesk(backend.calls, {
      texts: {
        get: async () => JSON.parse(stored) as WrittenTexts | null,
        set: async (texts) => void (stored = JSON.stringify(texts)),
      },
      signature: { get: async () => '', set: async () => undefined },
    });
  let desk = start();
  let leave = desk.watch();
  const saved: Record<TripSummaryVariant, string[]> = { itinerary_map: [], details_table: [] };
  let underWay = 0;
  let count = 0;

  /** The traveller presses "Save" until it is saved. */
  async function write(variant: TripSummaryVariant): Promise<void> {
    const text = `${name} ${variant} ${++count}`;
    // Each text gets a section number of its own, so a later one doesn't replace it and all must
    // still be there in the end.
    const area = { key: 'sections', section: count, kind: 'optional_experiences' } as const;
    saved[variant].push(text);
    underWay++;
    for (;;) {
      const isSaved = await desk
        .edit(variant, (before) => writeArea(before, area, text))
        .then(
          () => true,
          () => false,
        );
      if (isSaved) break;
      await clock.wait(random() * 3000);
    }
    underWay--;
  }
  const isOffered = (at: PosterDesk, variant: TripSummaryVariant) =>
    !isBeingMade(posterFor(at.store.state.posters, variant, null));

  return {
    backend,
    saved,
    write,
    isBusy: () => underWay > 0,
    make: async (variant: TripSummaryVariant) => {
      if (isOffered(desk, variant)) await desk.make(variant);
    },
    comeBack(anew: boolean) {
      leave();
      // A new desk takes over only while no write and no order is under way; else the old one
      // would carry on beside it. Otherwise the same desk just watches anew.
      if (anew && !underWay && !Object.values(desk.store.state.ordering).some(Boolean))
        desk = start();
      leave = desk.watch();
    },
    leave: () => leave(),
  };
}

const forgetful = {
  texts: { get: async () => null, set: async () => undefined },
  signature: { get: async () => '', set: async () => undefined },
};

test('a poster that another phone has had made meanwhile is shown, and made anew only when asked', async () => {
  const { calls, printed } = lossyBackend(() => 0.9);
  const [one, other] = [calls, calls].map((own) => createPosterDesk(own, forgetful));
  const leave = one.watch();
  await clock.advance(10_000);
  const make = async (desk: PosterDesk) => {
    const made = desk.make('itinerary_map');
    await clock.advance(10_000);
    await made;
    return printed.length;
  };
  expect(await make(other)).toBe(1);
  // The first phone had nothing unfinished to follow, so it hasn't heard of the other's poster.
  // Its own press finds that one and prints nothing, which leaves the count at 1; now that it is
  // seen, the next press prints a second.
  expect(one.store.state.posters).toEqual([]);
  expect(await make(one)).toBe(1);
  expect(one.store.state.posters).toMatchObject([{ status: 'completed' }]);
  expect(await make(one)).toBe(2);
  leave();
});

test('what was saved before there was a poster is not taken back by a phone that has forgotten it', async () => {
  const saved = { title: 'Ours' };
  const save = jest.fn(async () => undefined);
  const desk = createPosterDesk(
    {
      ...lossyBackend(() => 0.9).calls,
      status: async () => ({ summaries: [], overrides: { itinerary_map: saved } }),
      save,
    },
    forgetful,
  );
  // The desk hasn't heard the backend yet, so edit reads the status first and builds on the title
  // found there. Without that the save would send the tips alone.
  await desk.edit('itinerary_map', (before) => ({ ...before, tips: 'Early' }));
  expect(save).toHaveBeenCalledWith('itinerary_map', { ...saved, tips: 'Early' });
});

test('whatever gets lost on the way, each poster says all that was written for it, and nothing else', async () => {
  for (let seed = 1; seed <= SEEDS; seed++) {
    const random = dice(seed);
    const scopes = [scopeOf('trip', random), scopeOf('day', random)];
    for (let step = 0; step < 40; step++) {
      const scope = scopes[Math.floor(random() * 2)];
      const variant = TRIP_SUMMARY_VARIANTS[Math.floor(random() * 2)];
      const deed = random();
      // Six of ten steps write, two order, one may start a new desk and one only leaves and
      // watches again. None is awaited, so they overlap.
      if (deed < 0.6) void scope.write(variant);
      else if (deed < 0.8) void scope.make(variant);
      else scope.comeBack(deed < 0.9);
      await clock.advance(random() * 2500);
    }
    for (const { backend } of scopes) backend.network.losses = 0;
    await clock.advance(120_000);
    for (const scope of scopes) {
      for (const variant of TRIP_SUMMARY_VARIANTS) {
        const made = scope.make(variant);
        await clock.advance(20_000);
        await made;
        const last = scope.backend.printed.findLast((one) => one.variant === variant);
        const texts = Object.values(last?.texts.sections ?? {}).flatMap(Object.values);
        // Order doesn't count, only that no text is missing or extra. The seed stands on both
        // sides so that a failure tells which run to repeat.
        expect([seed, texts.sort()]).toEqual([seed, scope.saved[variant].sort()]);
      }
      expect([seed, scope.isBusy(), scope.backend.ordersTooMany()]).toEqual([seed, false, 0]);
      scope.leave();
    }
  }
});
