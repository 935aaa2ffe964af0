import type { Drawing } from './pickCard';
import { INNER, MARGIN } from './sheet';
import { fitText } from './wrapText';

export interface TextBox {
  kind: 'reasons' | 'tips' | 'knowledge';
  text: string;
  /** What an empty box says while the poster is edited. */
  hint: string;
}

const GAP = 8;
const PADDING = 8;

/** Beside each other, all as tall as the longest. Answers where what comes below them begins. */
export function drawTextBoxes(
  { sheet, palette, say }: Drawing,
  boxes: TextBox[],
  top: number,
  isPrinted: boolean,
): number {
  const shown = boxes.filter(({ text }) => text.trim() || !isPrinted);
  if (!shown.length) return top;
  const width = (INNER - GAP * (shown.length - 1)) / shown.length;
  const room = width - 2 * PADDING;
  const blocks = shown.map(({ kind, text, hint }) => ({
    heading: fitText(say(kind), { width: room, size: 10, isBold: true }),
    body: fitText(text.trim() || hint, { width: room, size: 9 }),
  }));
  const height = Math.max(
    ...blocks.map(({ heading, body }) => heading.height + 3 + body.height + 2 * PADDING),
  );
  shown.forEach(({ kind, text }, i) => {
    const { heading, body } = blocks[i];
    const box = { x: MARGIN + i * (width + GAP), y: top, width, height };
    const isEmpty = !text.trim();
    sheet.box(box, 6, {
      fill: '#ffffff',
      stroke: palette.stroke,
      strokeWidth: 0.8,
      dash: isEmpty ? [4, 3] : undefined,
    });
    const [x, y] = [box.x + PADDING, top + PADDING];
    const below = sheet.block(heading, x, y, room, { colour: palette.ink, isBold: true });
    sheet.block(body, x, below + 3, room, { colour: isEmpty ? '#6b7280' : '#374151' });
    sheet.press({ id: `details-table-area-${kind}`, ...box, label: say(kind), press: { kind } });
  });
  return top + height + 10;
}
