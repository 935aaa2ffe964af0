const WITHOUT_BLANKS = '[\\u3040-\\u9fff\\uac00-\\ud7af]';
const JOINTS = new RegExp(
  `[-–]|${WITHOUT_BLANKS}(?=\\d|${WITHOUT_BLANKS})|\\d(?=${WITHOUT_BLANKS})`,
  'g',
);

/** No line ends within these words: at a blank, after a dash or, in Japanese, anywhere else. */
export const unbroken = (words: string): string =>
  words.replaceAll(' ', '\u00a0').replace(JOINTS, '$&\u2060');
