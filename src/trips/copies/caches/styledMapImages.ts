import { imageCache } from '../imageCache';

/** The file of a painted map. Never fails: answers null for one that can't be had. */
export const prefetchStyledMapImage = (url: string): Promise<string | null> =>
  imageCache.cacheImage(url).catch((error) => {
    console.warn('[StyledMapImageCache] Failed to cache:', url, error);
    return null;
  });

/** Before a style is drawn anew: its pictures keep their addresses. */
export const removeCachedStyledMapImages = (urls: readonly string[]): Promise<void> =>
  imageCache.removeImages(urls);
