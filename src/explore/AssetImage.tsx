import { useState } from 'react';

import { Picture } from '@/platform/pictures/pictures';
import type { PictureProps } from '@/platform/pictures/pictures.types';
import { reverseAssetUrl } from '@/trips/copies/reverseAssetUrl';

/** A picture of the app's own, taken from its other store where the first one does not answer. */
export function AssetImage({ uri, onError, ...rest }: PictureProps) {
  const [failed, setFailed] = useState<string | null>(null);
  const other = uri ? reverseAssetUrl(uri) : null;
  const isSecond = !!other && failed === uri;
  return (
    <Picture
      {...rest}
      uri={isSecond ? other : uri}
      onError={() => {
        if (other && !isSecond) setFailed(uri ?? null);
        else onError?.();
      }}
    />
  );
}
