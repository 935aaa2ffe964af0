import { useEffect, useState } from 'react';

import { styleName } from '@/art/styles/styleName';
import { useLocale } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import { pictureSource } from '@/platform/pictures/pictures';
import { photoSize } from '@/platform/reading/photoSize';
import type { StyledMap } from '@/records/styledMap';
import { imageCache } from '@/trips/copies/imageCache';

import type { Painting } from '../stage/paintedGround';

const PAPER = '#e8e2d4';

/** A map says nothing of a picture that it can't read: it would show an empty sea. */
async function readable(url: string): Promise<string | null> {
  const picture = await imageCache.cacheImage(url).catch((error) => {
    console.warn('[Film] The painted map is not on the phone:', error);
    return url;
  });
  const isRead = await photoSize(picture).then(
    () => true,
    () => false,
  );
  if (isRead) return picture;
  await imageCache.removeImages([url]);
  return null;
}

/**
 * Brings a painted map onto the phone, so that nothing is loaded while a film plays. One that can't
 * be had or read is no painting.
 */
export function usePainting(map: StyledMap | null): { painting: Painting | null; busy: boolean } {
  const locale = useLocale();
  const bounds = map?.cropped_bounds ?? map?.map_bounds;
  // Nobody knows where the stops are on a picture without bounds.
  const url = (bounds && map?.image_url) || null;
  const [found, setFound] = useState<{ url: string; address: string | null } | null>(null);
  useEffect(() => {
    if (!url) return;
    return whileCurrent((isCurrent) => {
      let release = () => {};
      void (async () => {
        const picture = await readable(url);
        if (!isCurrent()) return;
        if (!picture) return setFound({ url, address: null });
        const source = await pictureSource(picture);
        if (!isCurrent()) return source.release();
        release = source.release;
        setFound({ url, address: source.address });
      })();
      return () => release();
    });
  }, [url]);
  const isHere = !!url && found?.url === url;
  return {
    painting:
      map && isHere && found.address
        ? {
            name: styleName(locale, map.style),
            address: found.address,
            bounds: bounds!,
            edge: map.edge_color || PAPER,
          }
        : null,
    busy: !!url && !isHere,
  };
}
