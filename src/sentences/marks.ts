/** Stands in a request where a day was named. It is a letter that nobody types. */
export const NAMED_DAY = 'ꙮ';
/** The same for dates. They may stand between any two words. */
export const NAMED_DATE = 'ꙭ';
/** Stands for a sum of money. */
export const NAMED_MONEY = 'ꙩ';
/** Stands where words were left out. */
export const LEFT_OUT = 'ꙫ';

/** What may stand between words, inside of brackets. */
export const BLANK = ` '?${NAMED_DATE}${LEFT_OUT}`;
/** Any letter of a plain text, inside of brackets. `\p{L}` takes far longer to compile. */
export const LETTER = 'a-z\\u0080-\\uffff';
