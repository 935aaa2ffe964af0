import { useEffect, useState } from 'react';

import { styleName } from '@/art/styles/styleName';
import { useLocale } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import { pictureSource } from '@/platform/pictures/pictures';
import type { StyledMap } from '@/records/styledMap';
import { prefetchStyledMapImage } from '@/trips/copies/caches/styledMapImages';

import type { Painting } from '../stage/paintedGround';

const PAPER = '#e8e2d4';

/** Brings a painted map onto the phone, so that nothing is loaded while a film plays. */
export function usePainting(map: StyledMap | null): { painting: Painting | null; busy: boolean } {
  const locale = useLocale();
  const bounds = map?.cropped_bounds ?? map?.map_bounds;
  // Nobody knows where the stops are on a picture without bounds.
  const url = (bounds && map?.image_url) || null;
  const [found, setFound] = useState<{ url: string; address: string } | null>(null);
  useEffect(() => {
    if (!url) return;
    return whileCurrent((isCurrent) => {
      let release = () => {};
      void (async () => {
        const source = await pictureSource((await prefetchStyledMapImage(url)) ?? url);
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
      map && isHere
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
