import type { TripSummaryDayPick } from '../records/tripSummary';
import type { KeptStops } from './keptStops';
import type { Palette } from './posterColours';
import type { Say } from './posterWords';
import type { Box, Sheet } from './sheet';
import { fitText, type Block } from './wrapText';

export interface PickCard {
  pick: TripSummaryDayPick;
  name: string;
  number: string;
  block: Block;
  photo: number;
  /** Of the photo and the name. */
  printed: number;
  height: number;
  isRemoved: boolean;
}

export interface Drawing {
  sheet: Sheet;
  palette: Palette;
  say: Say;
  canToggle: boolean;
}

const PADDING = 5;
const BADGE = 7;
const BESIDE = 2 * BADGE + 4;
const CORNER = 24;
const GREY = '#a0a0a0';

export function pickCardOf(
  pick: TripSummaryDayPick,
  number: number,
  width: number,
  { stateOf, isPrinted }: KeptStops,
): PickCard {
  const name = pick.attraction_name ?? '';
  const text = pick.creator_recommended ? `${name} ★` : name;
  const photo = pick.photo_url ? Math.round(width * 0.5) : 0;
  const room = width - 2 * PADDING - (photo ? 0 : BESIDE);
  const block = fitText(text, {
    width: room,
    height: 60,
    size: width > 120 ? 11 : 9.5,
    isBold: true,
  });
  const printed = photo + Math.max(block.height, photo ? 0 : 2 * BADGE) + 2 * PADDING;
  return {
    pick,
    name,
    number: String(number),
    block,
    photo,
    printed,
    // What the preview shows to press lies over the photo, or else below the name.
    height: printed + (photo || isPrinted ? 0 : CORNER),
    isRemoved: !!pick.cleared || stateOf(name) === 'removed',
  };
}

export function drawPickCard(
  { sheet, palette, say, canToggle }: Drawing,
  { pick, name, number, block, photo, printed, height, isRemoved }: PickCard,
  { x, y, width }: Omit<Box, 'height'>,
  id: string,
): void {
  const { stroke, ink } = palette;
  const card = { x, y, width, height };
  sheet.box(card, 5, { fill: '#ffffff', stroke, strokeWidth: 0.8 });
  if (photo) {
    const frame = { x: x + 2, y: y + 2, width: width - 4, height: photo - 2 };
    sheet.picture({ url: pick.photo_url!, ...frame, radius: 4 });
  }
  const top = y + photo + PADDING;
  const look = { colour: isRemoved ? GREY : ink, isBold: true, isStruck: isRemoved };
  const words = width - 2 * PADDING - (photo ? 0 : BESIDE);
  const beside = photo || sheet.isFromRight ? 0 : BESIDE;
  sheet.block(block, x + PADDING + beside, top, words, look);
  const badge = {
    x: sheet.isFromRight ? x + width - PADDING - BADGE : x + PADDING + BADGE,
    y: photo ? y + PADDING + BADGE : y + printed / 2,
  };
  const round = { x: badge.x - BADGE, y: badge.y - BADGE, width: 2 * BADGE, height: 2 * BADGE };
  const edge = { stroke: '#ffffff', strokeWidth: 1 };
  sheet.mark(round, BADGE, { fill: isRemoved ? GREY : ink, ...edge });
  sheet.write(number, badge.x, badge.y, 9, { colour: '#ffffff', align: 'center', isBold: true });

  const corner = {
    x: sheet.isFromRight ? x : x + width - CORNER,
    y: photo ? y : y + height - CORNER,
    width: CORNER,
    height: CORNER,
  };
  const { day_index: day = null, user_day_itinerary_id: dayId } = pick;
  if (dayId) {
    sheet.press({
      id: `details-table-pick-edit-${day}`,
      ...card,
      label: name,
      press: { kind: 'pick', pick },
    });
    if (pick.trip_day_destination_id) {
      sheet.press({
        id: `details-table-pick-star-${day}`,
        ...corner,
        label: say(pick.creator_recommended ? 'recommendNoMore' : 'recommend', { name }),
        press: { kind: 'star', pick },
      });
    }
  }
  if (!canToggle) return;
  const isBack = isRemoved && !pick.cleared;
  const besideStar = corner.x + (sheet.isFromRight ? CORNER : -CORNER);
  const next = photo ? { ...corner, y: y + CORNER } : { ...corner, x: besideStar };
  sheet.press({
    id: `details-table-pick-${isBack ? 'restore' : 'remove'}-${id}`,
    ...(isBack ? card : next),
    label: say(isBack ? 'restore' : 'remove', { name }),
    press: { kind: 'stop', day, name, kept: isBack, isCorner: !isBack },
  });
}
