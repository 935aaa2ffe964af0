import type { Ref } from 'react';

import type { MapHandle, MapProps } from '@/platform/map/map.types';

import type { Gifts } from './layerGifts';

/** A map of one engine, with what the layers give it on its ground. */
export interface MapContentProps extends Omit<MapProps, 'children'> {
  ref?: Ref<MapHandle>;
  gifts: Gifts;
}
