import { isTimeoutError, withTimeout } from '@/core/client/networkErrors';
import { pageReader } from '@/platform/pages/pageReader';

import { PAGE_SCRIPT, type PageText, pageTextOf } from './pageText';

const LONGEST_MS = 30_000;
/** These show their posts to a browser, but not to the backend. */
const SITES = [
  'instagram.com',
  'instagr.am',
  'tiktok.com',
  'vm.tiktok.com',
  'xiaohongshu.com',
  'xhslink.com',
  'twitter.com',
  'x.com',
  'facebook.com',
  'fb.com',
  'fb.watch',
  'weibo.com',
  'weibo.cn',
  'threads.net',
];
const ADDRESS = /^https?:\/\/(?:www\.)?([^/?#]+)\//i;

export const isReadHere = (link: string): boolean =>
  SITES.includes(ADDRESS.exec(link)?.[1].toLowerCase() ?? '');

/** Reads a post on the phone. Null when there is no need to, or when it didn't work. */
export async function readSocialPage(link: string): Promise<PageText | null> {
  if (!isReadHere(link)) return null;
  try {
    const read = pageReader.read(link, PAGE_SCRIPT);
    return pageTextOf(await withTimeout(read, LONGEST_MS, 'Reading the page'));
  } catch (error) {
    console.warn('[Import] A page could not be read on the phone:', error);
    // Any other failure has ended it, such as the reading of another page.
    if (isTimeoutError(error)) void pageReader.stop();
    return null;
  }
}
