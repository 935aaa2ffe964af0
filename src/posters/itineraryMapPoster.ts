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
import { posterWords, type PosterLanguage } from './posterWords';
import { INNER, MARGIN, openSheet, POSTER_WIDTH } from './sheet';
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
const NO_MAP = '#eef2f8';
const LOCATOR_WIDTH = 86;
const GAP = 6;
/** A card taller than this has a place of its own under the map. */
const LONG = 150;
const FREE_EDGE = 0.16;
const TITLE_TOP = 10;
const TITLE_WIDTH = 300;

/** The map of a trip or a day, with its title, its days and where it lies. */
export function itineraryMapPoster(content: ItineraryMapContent): Poster {
  const { aspectRatio, styledMapUrl, isPrinted = false } = content;
  const overrides = content.overrides ?? {};
  const say = posterWords(content.language);
  const mapHeight = Math.round(
    POSTER_WIDTH / (aspectRatio && aspectRatio > 0 ? aspectRatio : PORTRAIT),
  );
  const fill = cardFill(content.edgeColor);
  const { ink, stroke, paper } = paletteOf(content.edgeColor);
  const border = { stroke, strokeWidth: 1 };
  const sheet = openSheet(content.language === 'ar');

  const title = fitText(overrides.title || content.titleDefault || say('title'), {
    ...{ width: TITLE_WIDTH, height: mapHeight * 0.14, size: 22, isBold: true },
  });
  const highlights = fitText(overrides.highlights || content.highlightsDefault || '', {
    ...{ width: TITLE_WIDTH, height: mapHeight * 0.1, size: 10 },
  });
  const widest = Math.max(
    ...title.lines.map((line) => textWidth(line, title.size, true)),
    ...highlights.lines.map((line) => textWidth(line, highlights.size)),
  );
  const plate = {
    ...{ x: (POSTER_WIDTH - widest) / 2 - 14, y: TITLE_TOP, width: widest + 28 },
    height: title.height + highlights.height + 12,
  };
  sheet.box(plate, 8, { fill, ...border });
  const center = { colour: ink, align: 'center' } as const;
  const [left, top] = [(POSTER_WIDTH - TITLE_WIDTH) / 2, plate.y + 6];
  const below = sheet.block(title, left, top, TITLE_WIDTH, { ...center, isBold: true });
  sheet.block(highlights, left, below, TITLE_WIDTH, {
    ...{ ...center, id: 'itinerary-map-area-highlights' },
  });
  sheet.press({
    ...{ id: 'itinerary-map-area-title', ...plate },
    ...{ label: title.lines.join(' '), press: { kind: 'title' } },
  });

  const rows = dayRowsOf(content.dayRouteChain, content.legendDefault, overrides);
  const locator = locatorOf(content.locator, LOCATOR_WIDTH, say);
  const beside = INNER - LOCATOR_WIDTH - GAP;
  const room = { usual: mapHeight * 0.5, most: mapHeight * 0.8 };
  const small = dayCardOf(rows, { ...room, width: beside }, say, isPrinted);
  const isLong = !!small && small.height > LONG;
  const card = isLong ? dayCardOf(rows, { ...room, width: INNER }, say, isPrinted) : small;
  const strip = locatorLine(content.locator, INNER - 16, say);
  const tall = Math.max(card?.height ?? 0, isLong ? 0 : locator.height);
  // On an upright map the way keeps clear of the edges, so that words may cover them.
  const mapTop = isLong ? plate.y + plate.height + GAP : 0;
  const under = isLong ? mapTop + mapHeight + GAP : mapHeight * (1 - FREE_EDGE);
  const footer = footerOf(content, say);
  const height = Math.max(
    mapHeight,
    Math.round(under + tall + (isLong ? strip.height + GAP : 0) + GAP + footer.height + GAP),
  );
  const footerTop = height - GAP - footer.height;
  const bottom = footerTop - GAP - (isLong ? strip.height + GAP : 0);
  if (card) {
    const width = isLong ? INNER : beside;
    const box = { x: MARGIN, y: bottom - card.height, width, height: card.height };
    sheet.box(box, 8, { fill, ...border });
    drawDayCard(sheet, card, box, say(rows.length === 1 ? 'oneDay' : 'dayRoute'), ink);
  }
  if (isLong) {
    const box = { x: MARGIN, y: bottom + GAP, width: INNER, height: strip.height };
    sheet.box(box, 6, { fill, ...border });
    sheet.block(strip, MARGIN + 8, box.y, INNER - 16, { ...center, isBold: true });
  } else {
    const corner = { x: MARGIN + beside + GAP, y: bottom - locator.height, width: LOCATOR_WIDTH };
    sheet.box({ ...corner, height: locator.height }, 8, { fill, ...border });
    drawLocator(sheet, locator, corner, ink);
  }
  drawFooter(sheet, footer, footerTop, { ink, fill, name: 'itinerary-map' });
  sheet.ground({ x: 0, y: 0, width: POSTER_WIDTH, height: mapTop }, { fill: paper });
  const mapEnd = mapTop + mapHeight;
  sheet.ground({ x: 0, y: mapEnd, width: POSTER_WIDTH, height: height - mapEnd }, { fill: paper });
  if (!styledMapUrl) {
    sheet.ground({ x: 0, y: mapTop, width: POSTER_WIDTH, height: mapHeight }, { fill: NO_MAP });
  }
  return sheet.finish(
    height,
    styledMapUrl ? { url: styledMapUrl, y: mapTop, height: mapHeight } : null,
  );
}
