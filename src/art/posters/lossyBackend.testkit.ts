import type {
  TripSummaryImage,
  TripSummaryOverrides,
  TripSummaryVariant,
} from '@/records/tripSummary';
import { clock } from '@/platform/clock/clock';

import type { PosterCalls } from './posterCalls';

/** The posters of one scope, behind a network that loses requests and answers as the dice fall. */
export function lossyBackend(random: () => number) {
  const printed: { variant: TripSummaryVariant; texts: TripSummaryOverrides }[] = [];
  const network = { losses: 0.3 };
  /** Some backends show what was saved on the posters that exist already. */
  const showsSaved = random() < 0.5;
  let posters: (TripSummaryImage & { readyAt: number })[] = [];
  let twice = 0;

  const isMade = ({ readyAt }: { readyAt: number }) => readyAt <= clock.running();

  async function over<T>(act: () => T): Promise<T> {
    const lose = () => {
      if (random() < network.losses) throw new TypeError('Network request failed');
    };
    await clock.wait(random() * 900);
    lose();
    // As it goes over the wire.
    const answer = JSON.stringify(act());
    await clock.wait(random() * 900);
    lose();
    return JSON.parse(answer) as T;
  }

  const list = () => ({
    summaries: posters.map(({ readyAt, ...one }) => ({
      ...one,
      ...(isMade({ readyAt }) && { status: 'completed', image_url: `/posters/${one.id}.png` }),
    })),
    all_done: posters.every(isMade),
  });

  const calls: PosterCalls = {
    style: () => over(() => ({})),
    defaults: () => over(() => ({})),
    status: () => over(list),
    checkSignature: () => over(() => undefined as void).catch(() => undefined),
    save: (variant, texts) =>
      over(() => {
        if (showsSaved)
          for (const one of posters) if (one.variant === variant) one.user_overrides = texts;
        return null as unknown as void;
      }),
    make: (variant, texts) =>
      over(() => {
        const before = posters.find((one) => one.variant === variant);
        if (before && !isMade(before)) twice++;
        printed.push({ variant, texts });
        posters = posters.filter((one) => one !== before);
        posters.push({
          id: printed.length,
          variant,
          style: null,
          status: 'processing',
          user_overrides: texts,
          readyAt: clock.running() + 6000,
        });
        return { summaries: list().summaries.slice(-1) };
      }),
  };
  return {
    calls,
    network,
    printed,
    /** Orders of a poster that was being made already. */
    ordersTooMany: () => twice,
  };
}
