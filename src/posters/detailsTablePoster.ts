import { drawFooter, footerOf, type FooterTexts } from './footer';
import { keptStopsOf, type StopsContent } from './keptStops';
import type { Drawing } from './pickCard';
import type { Poster } from './poster.types';
import { paletteOf } from './posterColours';
import { posterWords, type PosterLanguage } from './posterWords';
import { drawRouteStrip, routeStripOf } from './routeStrip';
import { drawSectionColumns, sectionColumnsOf } from './sectionColumns';
import { INNER, MARGIN, openSheet, POSTER_WIDTH } from './sheet';
import { drawTextBoxes, type TextBox } from './textBoxes';
import { fitText } from './wrapText';

export interface DetailsTableContent extends StopsContent, FooterTexts {
  language: PosterLanguage;
  reasonsDefault?: string | null;
  titleDefault?: string | null;
  edgeColor?: string | null;
  /** Of the map. This page is as tall as what it says. */
  aspectRatio?: number | null;
}

const GAP = 10;

/** A trip or a day on one page. */
export function detailsTablePoster(content: DetailsTableContent): Poster {
  const { isPrinted = false, canToggle = false, sections, stops } = content;
  const overrides = content.overrides ?? {};
  const say = posterWords(content.language);
  const palette = paletteOf(content.edgeColor);
  const { paper, column: fill, accent, stroke, ink } = palette;
  const kept = keptStopsOf(content);
  const sheet = openSheet(content.language === 'ar');
  const drawing: Drawing = { sheet, palette, say, canToggle };

  const name = overrides.title || content.titleDefault || say('title');
  const title = fitText(name, { width: INNER - 16, height: 70, size: 24, isBold: true });
  let y = sheet.block(title, MARGIN + 8, 16, INNER - 16, {
    colour: ink,
    align: 'center',
    isBold: true,
  });
  const label = title.lines.join(' ');
  const heading = { x: MARGIN, y: 12, width: INNER, height: y - 8 };
  sheet.press({ id: 'details-table-area-title', ...heading, label, press: { kind: 'title' } });
  sheet.line([150, y + 4], [210, y + 4], { stroke: accent, strokeWidth: 1.5 });
  y += 14;

  if (sections?.length) {
    const columns = sectionColumnsOf(
      { sections, overrides, title: name, isPrinted, isFromRight: sheet.isFromRight },
      kept,
    );
    drawSectionColumns(drawing, columns, y);
    y += columns.height + GAP;
  } else if (!isPrinted) {
    const box = { x: MARGIN, y, width: INNER, height: 90 };
    sheet.box(box, 6, { fill, stroke: accent, strokeWidth: 1 });
    const hint = fitText(say('noSections'), { width: INNER - 24, size: 11 });
    const look = { colour: ink, align: 'center' } as const;
    sheet.block(hint, MARGIN + 12, y + 45 - hint.height / 2, INNER - 24, look);
    y += 90 + GAP;
  }

  const strip = routeStripOf(stops ?? [], kept);
  if (strip.height) {
    drawRouteStrip(drawing, strip, y, kept.day);
    y += strip.height + GAP;
  }

  const boxes: TextBox[] = [
    { kind: 'reasons', text: overrides.reasons || content.reasonsDefault || '', hint: '' },
    { kind: 'tips', text: overrides.tips ?? '', hint: say('addTips') },
  ];
  y = drawTextBoxes(drawing, boxes, y, isPrinted);
  if (overrides.knowledge) {
    const knowledge: TextBox = { kind: 'knowledge', text: overrides.knowledge, hint: '' };
    y = drawTextBoxes(drawing, [knowledge], y, isPrinted);
  }

  const footer = footerOf(content, say);
  drawFooter(sheet, footer, y, { ink, fill, name: 'details-table' });
  const height = Math.round(y + footer.height + MARGIN);
  const page = { x: 1, y: 1, width: POSTER_WIDTH - 2, height: height - 2 };
  sheet.ground(page, { fill: paper, stroke, strokeWidth: 2 }, 10);
  return sheet.finish(height);
}
