import { isNumericCell } from '@/assistant/words/translateTableRow';

/** Whether a sentence ends here, also inside quotes or brackets. */
export const endsSentence = (text: string): boolean =>
  /[.!?。！？…]["'”’)\]」』）]*$/.test(text.trim());

export const endsClause = (text: string): boolean => /[,;:、，；：\-–—]\s*$/.test(text);
export const startsLowerCase = (text: string): boolean => /^\p{Ll}/u.test(text);

export const startsListItem = (text: string): boolean =>
  /^\s*(\d{1,2}[.)]\s|[(（]\d{1,2}[)）]|\d{1,2}[、．]|[•·▪●◦‣]|[-–*]\s)/.test(text);

/** The length from which a line may be full, so that its sentence goes on in the next. */
export const LONG_LINE = 30;

/** In running text. `usual` is the length of most lines. */
export function isParagraphBreak(text: string, next: string, usual: number): boolean {
  if (endsSentence(text))
    return text.length < 0.7 * usual || (next.length < 0.5 * usual && !endsSentence(next));
  return !endsClause(text) && text.length < 0.5 * usual && next.length >= 0.8 * usual;
}

/** On signs and posters, where a line mostly stands for itself. */
export function isContinuation(text: string, next: string, usual: number): boolean {
  if (!text || !next || endsSentence(text)) return false;
  if (endsClause(text) || startsLowerCase(next)) return true;
  return text.length >= Math.max(LONG_LINE, usual) && !isNumericCell(next);
}
