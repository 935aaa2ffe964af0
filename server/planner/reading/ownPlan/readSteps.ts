import { CLOCK, clockMinutes } from '../../../../src/wording/clocks';
import type { Step } from './ownPlan.types';

const apart =
  /\s*(?:[,;、،。]|→|➜|->|=>)\s*|\s+[-–—+&/|]\s+|(?<=\p{L}{3})\.\s+|\s+(?:then|dann|puis|luego)\s+/u;
const outsideBrackets = new RegExp(`(?:${apart.source})(?![^(]*\\))`, 'u');
const brackets = /\(([^)]+)\)/;

const span = new RegExp(
  `(?:(?:at|um|ab|from|à|a las|kl) |\\()?${CLOCK}(?: ?(?:-|to|bis|à|a|から) ?${CLOCK})?\\)?`,
  'iu',
);

/** What a line tells to do, each with its time: "9:00 Colosseum, 12:30 lunch in Monti". */
export function readSteps(line: string): Step[] {
  return line
    .replace(/\s*[-–—]\s*(?=\d{1,2}(?:[:.h]\d\d| ?[ap]m))/giu, '-')
    .split(outsideBrackets)
    .flatMap((piece) => {
      const found = span.exec(piece);
      const from = found && clockMinutes(found.slice(1, 6));
      const said = from === null ? piece : piece.replace(found![0], ' ');
      const remark = brackets.exec(said)?.[1]!.trim() ?? '';
      const text = said
        .replace(brackets, ' ')
        .replace(/\s+/g, ' ')
        .replace(/^[\s:.)–—-]+|[\s:.(–—-]+$/g, '');
      const to = from === null ? null : clockMinutes(found!.slice(6, 11));
      return text ? [{ text, said: piece.trim(), from, to, remark }] : [];
    });
}
