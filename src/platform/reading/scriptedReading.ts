import type { PhotoLine, PhotoText } from './photoLines.types';

/**
 * What a photo is read as, whatever it shows: a text, with a tab between what stands beside each
 * other; lines with their places; or why it can't be read.
 */
export type ScriptedReading = string | PhotoLine[] | { error: string };

/** What the next photos of the browser form are to be read as. */
export const scriptedReadings: ScriptedReading[] = [];

const MARGIN = 0.08;

/** Letters of Chinese, Japanese and Korean are as wide as they are high. */
const widthOf = (text: string) =>
  [...text].reduce((sum, letter) => sum + (letter >= '\u2e80' ? 1 : 0.5), 0);

function layOut(text: string, { width, height }: { width: number; height: number }): PhotoLine[] {
  const rows = text.split('\n').map((row) => row.split('\t'));
  const pitch = Math.min(0.06, (1 - 2 * MARGIN) / rows.length);
  const letter = (0.6 * pitch * height) / width;
  return rows.flatMap((cells, row) =>
    cells.map((cell, column) => {
      const room = (1 - 2 * MARGIN) / cells.length;
      return {
        text: cell,
        confidence: 0.95,
        box: {
          x: MARGIN + column * room,
          y: MARGIN + row * pitch,
          width: Math.min(0.95 * room, letter * widthOf(cell)),
          height: 0.6 * pitch,
        },
      };
    }),
  );
}

/** Stands in for a reader where there is none, or where a script is wanted that it can't read. */
export function readScripted(
  reading: ScriptedReading,
  size: { width: number; height: number },
): PhotoText {
  if (typeof reading === 'object' && 'error' in reading) throw new Error(reading.error);
  return { ...size, lines: typeof reading === 'string' ? layOut(reading, size) : reading };
}
