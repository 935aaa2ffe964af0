import { type Gifts, GiverProvider } from './layerGifts';
import type { MapLayer, ShownMap } from './mapLayer.types';

interface Props {
  layers: MapLayer[];
  map: ShownMap;
  gifts: Gifts;
}

/** Each layer is there once, though a map and its sketch may both draw what it gives. */
export const LayerViews = ({ layers, map, gifts }: Props) =>
  layers.map(
    ({ key, when, View }, order) =>
      when(map) && (
        <GiverProvider key={key} value={{ gifts, order }}>
          <View map={map} />
        </GiverProvider>
      ),
  );
