/** Between two sentences when the first has no closing sign of its own. */
export const NOTE_CHIP_SEPARATOR = '. ';

const CUT = /(?<=[!?;。！？；])[ \t]+|\.\s+/;
const CLOSED = /[.!?;。！？；]$/;
const CLOSING_SIGNS = /[.!?;,。！？；，]+$/;

/** What two sentences have to share to count as the same wish. */
const wish = (text: string): string => text.trim().replace(CLOSING_SIGNS, '').trim().toLowerCase();

/** The sentences of a note. */
export const noteSegments = (note: string): string[] =>
  note
    .split(CUT)
    .map((segment) => segment.trim())
    .filter(Boolean);

/** Whether the phrase is a sentence of the note, whoever wrote it there. */
export const isChipSelected = (note: string, phrase: string): boolean =>
  !!wish(phrase) && noteSegments(note).some((segment) => wish(segment) === wish(phrase));

export const selectedChipCount = (note: string, phrases: readonly string[]): number =>
  phrases.filter((phrase) => isChipSelected(note, phrase)).length;

/** Takes the phrase out of the note, or adds it at the end. */
export function toggleChipPhrase(note: string, phrase: string): string {
  const added = phrase.trim();
  if (!added) return note;
  const segments = noteSegments(note);
  const others = segments.filter((segment) => wish(segment) !== wish(added));
  const kept = others.length < segments.length ? others : [...segments, added];
  return kept.reduce(
    (text, segment) =>
      (text && text + (CLOSED.test(text) ? ' ' : NOTE_CHIP_SEPARATOR) + segment) || segment,
    '',
  );
}
