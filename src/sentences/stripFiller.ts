import fillers from './fillers.json';
import { withPlainDigits } from '../wording/plainDigits';

/** A spoken or written name without what differs between ways to write it. */
export const normalizeText = (text: string): string =>
  withPlainDigits(text)
    .normalize('NFKC')
    .toLowerCase()
    .normalize('NFD')
    .replace(/(?<=[a-z])[\u0300-\u036f]+/g, '')
    .normalize('NFC')
    .replace(/['’]s(?![\p{L}\p{N}])/gu, '')
    .replace(/[^\p{L}\p{N}]+/gu, ' ')
    .trim();

const fillerWords = new Set(Object.values(fillers.words).flat().map(normalizeText));
const fillerPhrases = Object.values(fillers.phrases).flat();

/** The name in a request such as "show me my Kyoto trip". */
export function stripFiller(text: string): string {
  const plain = normalizeText(text).replace(/(?<=[가-힣])[의을를에](?= |$)/g, '');
  return fillerPhrases
    .reduce((rest, phrase) => rest.replaceAll(phrase, ' '), plain)
    .split(' ')
    .filter((word) => word && !fillerWords.has(word))
    .join(' ');
}
