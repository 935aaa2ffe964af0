import { toQR } from 'toqr';

/** The square that a camera reads the text from. */
export function qrCells(text: string): {
  side: number;
  isDark: (x: number, y: number) => boolean;
} {
  const cells = toQR(text);
  const side = Math.sqrt(cells.length);
  return { side, isDark: (x, y) => !!cells[y * side + x] };
}
