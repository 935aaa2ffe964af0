import type { Say } from './posterWords';
import { INNER, MARGIN, POSTER_WIDTH, sizeFor, type Sheet } from './sheet';
import { textWidth } from './textWidth';
import { fitText, type Block } from './wrapText';

export interface FooterTexts {
  signature?: string | null;
  shortLink?: string | null;
}

export interface Footer {
  signature: string;
  link: string;
  credit: string;
  /** The signature's own lines, when it is too long to stand beside the others. */
  above: Block | null;
  height: number;
}

const ROW = 14;
const PADDING = 6;
const WIDTH = INNER - 2 * PADDING;
const [LARGE, SMALL] = [8, 7];
const GAP = 12;

export function footerOf({ signature, shortLink }: FooterTexts, say: Say): Footer {
  const texts = {
    signature: signature?.trim() ?? '',
    link: (shortLink ?? '').trim().replace(/^https?:\/\//, ''),
    credit: say('credit'),
  };
  // The link stands in the middle, so that what is left of it is no wider than half of the rest.
  const beside = (WIDTH - textWidth(texts.link, SMALL)) / 2 - GAP;
  const isLong = textWidth(texts.signature, LARGE) > beside;
  const above = isLong ? fitText(texts.signature, { width: WIDTH, size: LARGE }) : null;
  return { ...texts, above, height: ROW + (above ? above.height + 2 : 0) };
}

export function drawFooter(
  sheet: Sheet,
  { signature, link, credit, above, height }: Footer,
  y: number,
  { ink, fill, name }: { ink: string; fill: string; name: string },
): void {
  const [left, right] = [MARGIN + PADDING, POSTER_WIDTH - MARGIN - PADDING];
  sheet.box({ x: MARGIN, y, width: INNER, height }, 4, { fill });
  const middle = y + height - ROW / 2;
  const id = (part: string) => `${name}-footer-${part}`;
  if (above) {
    const look = { colour: ink, align: 'center', id: id('signature') } as const;
    sheet.block(above, left, y + 2, WIDTH, look);
  } else if (signature) {
    sheet.write(signature, left, middle, LARGE, { colour: ink, id: id('signature') });
  }
  const beside = textWidth(credit, LARGE) + GAP;
  if (link && above) {
    const size = sizeFor(link, WIDTH - beside, SMALL);
    sheet.write(link, left, middle, size, { colour: ink, id: id('short-link') });
  } else if (link) {
    const size = sizeFor(link, WIDTH - 2 * beside, SMALL);
    const look = { colour: ink, align: 'center', id: id('short-link') } as const;
    sheet.write(link, POSTER_WIDTH / 2, middle, size, look);
  }
  const look = { colour: ink, align: 'right', isItalic: true, id: id('powered-by') } as const;
  sheet.write(credit, right, middle, LARGE, look);
}
