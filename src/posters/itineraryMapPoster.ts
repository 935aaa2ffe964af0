import type {
  TripSummaryDayRoute,
  TripSummaryLocator,
  TripSummaryOverrides,
} from '../records/tripSummary';
import { dayCardOf, drawDayCard } from './dayCard';
import { dayRowsOf } from './dayRows';
import { drawFooter, footerOf, type FooterTexts } from './footer';
import { drawLocator, locatorLine, locatorOf } from './locator';
import type { Poster } from './poster.types';
import { cardFill, paletteOf } from './posterColours';
import { posterWords, type PosterLanguage, type Say } from './posterWords';
import { INNER, MARGIN, openSheet, POSTER_WIDTH, type Sheet } from './sheet';
import { textWidth } from './textWidth';
import { fitText } from './wrapText';

export interface ItineraryMapContent extends FooterTexts {
  language: PosterLanguage;
  overrides?: TripSummaryOverrides | null;
  styledMapUrl?: string | null;
  titleDefault?: string | null;
  highlightsDefault?: string | null;
  legendDefault?: string | null;
  dayRouteChain?: TripSummaryDayRoute[] | null;
  locator?: TripSummaryLocator | null;
  edgeColor?: string | null;
  /** Of the map: width to height. */
  aspectRatio?: number | null;
  /** Without what only helps to edit it. */
  isPrinted?: boolean;
}

const PORTRAIT = 9 / 16;
const LOCATOR_WIDTH = 86;
const GAP = 6;
/** What the little map of where the trip lies leaves to the days. */
const BESIDE = INNER - LOCATOR_WIDTH - GAP;
/** A card taller than this has a place of its own under the map. */
const LONG = 150;
/** Share of the map, at its top and at its foot, that words may cover. */
export const FREE_EDGE = 0.16;
const TITLE_TOP = 10;
const TITLE_WIDTH = 300;

interface Looks {
  ink: string;
  fill: string;
  border: { stroke: string; strokeWidth: number };
}

/** Lays the title and the highlights over the map. Answers where their plate ends. */
function drawTitle(
  sheet: Sheet,
  { overrides, titleDefault, highlightsDefault }: ItineraryMapContent,
  mapHeight: number,
  say: Say,
  { ink, fill, border }: Looks,
): number {
  const title = fitText(overrides?.title || titleDefault || say('title'), {
    width: TITLE_WIDTH,
    height: mapHeight * 0.14,
    size: 22,
    isBold: true,
  });
  const highlights = fitText(overrides?.highlights || highlightsDefault || '', {
    width: TITLE_WIDTH,
    height: mapHeight * 0.1,
    size: 10,
  });
  const widest = Math.max(
    ...title.lines.map((line) => textWidth(line, title.size, true)),
    ...highlights.lines.map((line) => textWidth(line, highlights.size)),
  );
  const plate = {
    x: (POSTER_WIDTH - widest) / 2 - 14,
    y: TITLE_TOP,
    width: widest + 28,
    height: title.height + highlights.height + 12,
  };
  sheet.box(plate, 8, { fill, ...border });
  const center = { colour: ink, align: 'center' } as const;
  const [left, top] = [(POSTER_WIDTH - TITLE_WIDTH) / 2, plate.y + 6];
  const below = sheet.block(title, left, top, TITLE_WIDTH, {
    ...center,
    isBold: true,
    // Also where an Arabic title begins with a foreign name.
    isRightToLeft: sheet.isFromRight,
  });
  sheet.block(highlights, left, below, TITLE_WIDTH, {
    ...center,
    id: 'itinerary-map-area-highlights',
  });
  sheet.press({
    id: 'itinerary-map-area-title',
    ...plate,
    label: title.lines.join(' '),
    press: { kind: 'title' },
  });
  return plate.y + plate.height;
}

/** The days, and where they lie: beside each other, or with many days one below the other. */
function cardsOf(content: ItineraryMapContent, mapHeight: number, say: Say) {
  const { dayRouteChain, legendDefault, overrides, isPrinted = false } = content;
  const rows = dayRowsOf(dayRouteChain, legendDefault, overrides ?? {});
  const room = { usual: mapHeight * 0.5, most: mapHeight * 0.8 };
  const small = dayCardOf(rows, { ...room, width: BESIDE }, say, isPrinted);
  const isLong = !!small && small.height > LONG;
  const days = isLong ? dayCardOf(rows, { ...room, width: INNER }, say, isPrinted) : small;
  const locator = locatorOf(content.locator, LOCATOR_WIDTH, say);
  const strip = locatorLine(content.locator, INNER - 16, say);
  return {
    isLong,
    days,
    heading: say(rows.length === 1 ? 'oneDay' : 'dayRoute'),
    locator,
    strip,
    height: isLong
      ? (days?.height ?? 0) + strip.height + GAP
      : Math.max(days?.height ?? 0, locator.height),
  };
}

function drawCards(
  sheet: Sheet,
  { isLong, days, heading, locator, strip }: ReturnType<typeof cardsOf>,
  end: number,
  { ink, fill, border }: Looks,
): void {
  const bottom = isLong ? end - strip.height - GAP : end;
  if (days) {
    const width = isLong ? INNER : BESIDE;
    const box = { x: MARGIN, y: bottom - days.height, width, height: days.height };
    sheet.box(box, 8, { fill, ...border });
    drawDayCard(sheet, days, box, heading, ink);
  }
  if (isLong) {
    const box = { x: MARGIN, y: bottom + GAP, width: INNER, height: strip.height };
    sheet.box(box, 6, { fill, ...border });
    sheet.block(strip, MARGIN + 8, box.y, INNER - 16, {
      colour: ink,
      align: 'center',
      isBold: true,
    });
  } else {
    const corner = { x: MARGIN + BESIDE + GAP, y: bottom - locator.height, width: LOCATOR_WIDTH };
    sheet.box({ ...corner, height: locator.height }, 8, { fill, ...border });
    drawLocator(sheet, locator, corner, ink);
  }
}

/** The map of a trip or a day, with its title, its days and where it lies. */
export function itineraryMapPoster(content: ItineraryMapContent): Poster {
  const { aspectRatio, styledMapUrl } = content;
  const say = posterWords(content.language);
  const mapHeight = Math.round(
    POSTER_WIDTH / (aspectRatio && aspectRatio > 0 ? aspectRatio : PORTRAIT),
  );
  const { ink, stroke, paper } = paletteOf(content.edgeColor);
  const looks = { ink, fill: cardFill(content.edgeColor), border: { stroke, strokeWidth: 1 } };
  const sheet = openSheet(content.language === 'ar');
  const titleEnd = drawTitle(sheet, content, mapHeight, say, looks);

  const cards = cardsOf(content, mapHeight, say);
  const footer = footerOf(content, say);
  const mapTop = cards.isLong ? titleEnd + GAP : 0;
  const mapEnd = mapTop + mapHeight;
  const under = cards.isLong ? mapEnd + GAP : mapHeight * (1 - FREE_EDGE);
  const height = Math.max(mapHeight, Math.round(under + cards.height + GAP + footer.height + GAP));
  const footerTop = height - GAP - footer.height;
  drawCards(sheet, cards, footerTop - GAP, looks);
  drawFooter(sheet, footer, footerTop, { ink, fill: looks.fill, name: 'itinerary-map' });

  sheet.ground({ x: 0, y: 0, width: POSTER_WIDTH, height: mapTop }, { fill: paper });
  sheet.ground({ x: 0, y: mapEnd, width: POSTER_WIDTH, height: height - mapEnd }, { fill: paper });
  const room = { y: mapTop, height: mapHeight };
  const background = styledMapUrl ? { url: styledMapUrl, ...room } : null;
  return { ...sheet.finish(height, background), mapRoom: background ? null : room };
}
