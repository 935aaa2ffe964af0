import { createContext, type ReactNode, useContext, useId, useLayoutEffect } from 'react';

import { createStateStore, type StateStore } from '@/core/tools/createStateStore';
import { useStore } from '@/core/tools/useStore';
import type { Position } from '@/trips/facts/position';

interface Given {
  ground: ReactNode;
  button: ReactNode;
  corner: ReactNode;
  foot: ReactNode;
  longPress: ((at: Position) => void) | null;
  points: Position[];
}

interface Gift extends Partial<Given> {
  id: string;
  /** The place of its layer in the table. */
  order: number;
}

/** What the layers of one map have given it. */
export type Gifts = StateStore<Record<string, Gift>>;
export const createGifts = (): Gifts => createStateStore({});

/** All of a kind, that of the lowest layer first. */
export const giftsOf = (gifts: Record<string, Gift>, kind: keyof Given): Gift[] =>
  Object.values(gifts)
    .filter((gift) => gift[kind])
    .sort((a, b) => a.order - b.order);

/** Compared as text: a map that began anew with every list would never come to rest. */
export function useGivenPoints(gifts: Gifts): Position[] {
  const text = useStore(gifts, (given) =>
    JSON.stringify(giftsOf(given, 'points').flatMap(({ points = [] }) => points)),
  );
  return JSON.parse(text) as Position[];
}

const GiverContext = createContext<{ gifts: Gifts; order: number } | null>(null);
export const GiverProvider = GiverContext.Provider;

/** The map shows it as long as the view that gives it is there. */
export function useGift<K extends keyof Given>(kind: K, value: Given[K]): void {
  const giver = useContext(GiverContext);
  if (!giver) throw new Error('Only a layer of a map can give it something');
  const { gifts, order } = giver;
  const id = useId();
  useLayoutEffect(
    () => gifts.setState({ [id]: { id, order, [kind]: value } }),
    [gifts, order, id, kind, value],
  );
  useLayoutEffect(
    () => () => {
      const { [id]: _, ...others } = gifts.getState();
      gifts.replaceState(others);
    },
    [gifts, id],
  );
}
