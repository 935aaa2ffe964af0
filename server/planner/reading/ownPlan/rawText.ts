import { plainText } from '../../words/plainText';

/** What follows a beginning that was found in the plain form of a text. */
export function afterPlain(text: string, beginning: string): string {
  const { length } = beginning.trimEnd();
  let [least, most] = [0, text.length];
  while (least < most) {
    const middle = Math.floor((least + most) / 2);
    if (plainText(text.slice(0, middle)).length < length) least = middle + 1;
    else most = middle;
  }
  return text.slice(least);
}
