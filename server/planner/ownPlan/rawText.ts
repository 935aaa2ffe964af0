import { plainText } from '../plainText';

/** What follows a beginning that was found in the plain form of a text. */
export function afterPlain(text: string, beginning: string): string {
  const { length } = beginning.trimEnd();
  let at = 0;
  while (at < text.length && plainText(text.slice(0, at)).length < length) at += 1;
  return text.slice(at);
}
