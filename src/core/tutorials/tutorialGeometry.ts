/**
 * Where the card of a step stands. Places across the window are counted from the edge where reading
 * starts, so that everything holds from right to left as well.
 */
export interface Spot {
  x: number;
  y: number;
  width: number;
  height: number;
}

export const TOOLTIP_MAX_WIDTH = 320;
/** Free at both sides of the card. */
export const DOCK_PADDING = 20;
/** Between the hole and a card beside it; the arrow stands in it. */
export const CARD_GAP = 14;
/** The arrow keeps clear of the card's round corners. */
const ARROW_EDGE_MIN = 24;
const SAFE_MARGIN = 8;
/** A docked card keeps clear of title rows and of the bottom tab. */
const DOCK_TOP = 56;
const DOCK_BOTTOM = 96;

export type Placement = 'above' | 'below';
export type Arrow = 'up' | 'down' | 'none';

const clamp = (value: number, least: number, greatest: number) =>
  Math.min(greatest, Math.max(least, value));

/** A view that has left the screen has no size. One that was scrolled away has no card beside it, either. */
export const measuredSpot = (spot: Spot, windowHeight: number): Spot | null =>
  spot.width > 0 && spot.height > 0 && spot.y < windowHeight && spot.y + spot.height > 0
    ? spot
    : null;

export function placementForSpot(spot: Spot | null, windowHeight: number): Placement | null {
  if (!spot) return null;
  return spot.y + spot.height / 2 < windowHeight / 2 ? 'below' : 'above';
}

export interface Room {
  /** Between the target and the edge of its hole. */
  padding: number;
  windowHeight: number;
  insetTop: number;
  insetBottom: number;
}

export function adjacentDockFits(
  placement: Placement | null,
  spot: Spot | null,
  cardHeight: number,
  room: Room,
): boolean {
  if (!spot || !placement) return false;
  if (!cardHeight) return true;
  const gap = room.padding + CARD_GAP;
  return placement === 'below'
    ? spot.y + spot.height + gap + cardHeight <= room.windowHeight - room.insetBottom - SAFE_MARGIN
    : cardHeight <= spot.y - gap - room.insetTop - SAFE_MARGIN;
}

/**
 * Beside the target where there is room, else docked, or at the window's edge if it would cover the
 * target. The arrow is null without a target.
 */
export function cardPosition(
  spot: Spot | null,
  dock: 'top' | 'center' | 'bottom',
  cardHeight: number,
  room: Room,
): { top: number; arrow: Arrow | null } {
  const { padding, windowHeight, insetTop, insetBottom } = room;
  const gap = padding + CARD_GAP;
  const placement = placementForSpot(spot, windowHeight);
  if (spot && adjacentDockFits(placement, spot, cardHeight, room)) {
    return placement === 'below'
      ? { top: spot.y + spot.height + gap, arrow: 'up' }
      : { top: spot.y - gap - cardHeight, arrow: 'down' };
  }
  const free = windowHeight - cardHeight;
  const docked = {
    top: insetTop + DOCK_TOP,
    center: free / 2,
    bottom: free - insetBottom - DOCK_BOTTOM,
  }[dock];
  if (!spot) return { top: docked, arrow: null };
  const arrowAt = (top: number): Arrow => {
    if (top + cardHeight <= spot.y - padding) return 'down';
    return top >= spot.y + spot.height + padding ? 'up' : 'none';
  };
  // Behind the card, enough is seen of a target that is larger.
  if (arrowAt(docked) !== 'none' || spot.height > cardHeight)
    return { top: docked, arrow: arrowAt(docked) };
  const edge = placement === 'below' ? free - insetBottom - SAFE_MARGIN : insetTop + SAFE_MARGIN;
  return { top: edge, arrow: arrowAt(edge) };
}

export function cardSlotLayout(spot: Spot | null, windowWidth: number) {
  const available = Math.max(0, windowWidth - 2 * DOCK_PADDING);
  const width = Math.min(TOOLTIP_MAX_WIDTH, available);
  const centre = spot ? spot.x + spot.width / 2 : windowWidth / 2;
  const margin = clamp(centre - width / 2 - DOCK_PADDING, 0, available - width);
  return { width, start: DOCK_PADDING + margin };
}

/** From the card's start to the arrow's tip. */
export function arrowOffsetForSpot(
  spot: Spot | null,
  card: { width: number; start: number },
): number | null {
  if (!spot || !card.width) return null;
  const edge = Math.min(ARROW_EDGE_MIN, card.width / 2);
  return clamp(spot.x + spot.width / 2 - card.start, edge, card.width - edge);
}
