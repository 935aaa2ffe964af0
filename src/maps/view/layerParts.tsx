import type { ReactNode } from 'react';

import { IconButton } from '@/core/ui/IconButton';
import type { Position } from '@/trips/facts/position';

import { useGift } from './layerGifts';

type Props = { children: ReactNode };

/** Markers and lines of `surface`. */
export function OnGround({ children }: Props) {
  useGift('ground', children);
  return null;
}

/** Takes the place of what lower layers and the map itself say at its foot. */
export function AtFoot({ children }: Props) {
  useGift('foot', children);
  return null;
}

const look = { kind: 'floating', color: 'primary', size: 22 } as const;
type ButtonProps = Omit<Parameters<typeof IconButton>[0], keyof typeof look>;

/** One of the map's own buttons. */
export const ControlButton = (props: ButtonProps) => <IconButton {...look} {...props} />;

interface MapButtonProps extends ButtonProps {
  /** Away from the others, at the foot of the map. */
  isInCorner?: boolean;
}

/** Stands among the map's own buttons. */
export function MapButton({ isInCorner, ...button }: MapButtonProps) {
  useGift(isInCorner ? 'corner' : 'button', <ControlButton {...button} />);
  return null;
}

/** Told where the map is pressed long, beside all markers. Only the highest layer that asks is. */
export const useMapLongPress = (onLongPress: ((at: Position) => void) | null) =>
  useGift('longPress', onLongPress);

/** Points that the map shows from the beginning, beside those of its route. */
export const useFirstLook = (points: Position[]) => useGift('points', points);
