import { partsOf } from './readRequests';

const SPACE = '\u00a0';
const halves = / (?:(?:y|et) (?=media|cuarto|demie?|quart)|(?=و(?:النصف|الربع|نصف|ربع)))/giu;

/** The parts of a sentence, in which "half past" is none: "a las ocho y media", "الثامنة والنصف". */
export const hourParts = (text: string): string[] =>
  partsOf(text.replace(halves, (all) => all.replaceAll(' ', SPACE))).map((part) =>
    part.replaceAll(SPACE, ' ').trim(),
  );
