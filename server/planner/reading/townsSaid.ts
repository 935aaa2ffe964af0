import { LONGEST_READ, plainRequest } from '../../../src/sentences/plainRequest';
import { plainText } from '../words/plainText';
import { findNamed } from './gazetteer';
import { readPlaces } from './readPlaces';

/** The words of a text that have become a plain name. */
export function saidIn(text: string, name: string): string {
  const { text: plain, said } = plainRequest(text.replace(/['’.]/g, ''));
  const words = plainRequest(name).text;
  const from = plain.indexOf(words);
  return from < 0 ? name : said(from, from + words.length);
}

/** "Una cerveza fría" isn't drunk in Fria: beside other words, a village has its capital. */
const isWritten = (called: string, text: string) =>
  called === text || /[\p{Lu}\p{Lo}]/u.test(called) || !!findNamed(called);

/**
 * The towns and regions that a request names, as it calls them. A country is none: "un restaurant italien"
 * may be anywhere.
 */
export function townsSaid(request: string) {
  const text = request.slice(0, LONGEST_READ);
  return readPlaces(text, plainText(text), undefined)
    .named.map(({ place, name, index }) => {
      return { place, called: saidIn(text, name), index, end: index + name.length };
    })
    .filter(({ place, called }) => place.type !== 'country' && isWritten(called, text));
}
