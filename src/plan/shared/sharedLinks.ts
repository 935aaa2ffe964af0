import { webAddress } from '@/core/ui/links';

import { linkServices } from './linkServices';

const LONGEST_LINK = 2048;
/** No more than the signs of a plain address: in Chinese the next word follows without a blank. */
const LINK =
  /https?:\/\/(?:www\.)?[-a-z0-9@:%._+~#=]{1,256}\.[a-z0-9()]{1,24}\b[-a-z0-9()@:%_+.~#?&/=]*/gi;
const END_OF_SENTENCE = /[.,;:!?)\]]+$/;

/** The links of a text in their order, each once. */
export function extractUrlsFromText(text: string): string[] {
  const found = (text.match(LINK) ?? [])
    // To look for the end of a sentence in a long row of dots would take minutes.
    .filter((link) => link.length <= LONGEST_LINK)
    .map((link) => link.replace(END_OF_SENTENCE, ''));
  return [...new Set(found)].filter(isValidUrl);
}

/** Empty for what is no address of a page, or too long for one. */
export function sanitizeUrl(link: string): string {
  const address = link.trim();
  return address.length <= LONGEST_LINK && !/^(javascript|data):/i.test(address) ? address : '';
}

export const isValidUrl = (text: string): boolean => webAddress(text) !== null;

export function extractDomain(link: string): string | null {
  const address = webAddress(link);
  return address && new URL(address).hostname;
}

/** Who is behind a link, as travellers call them. */
export const getPlatformFromDomain = (host: string): string =>
  linkServices.get(
    host
      .toLowerCase()
      .replace(/^www\./, '')
      .replace(/^m\./, ''),
  ) ?? 'Web';
