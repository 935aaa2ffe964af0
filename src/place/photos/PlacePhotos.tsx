import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { lateView } from '@/core/ui/lateView';
import { photoTexts } from '@/core/ui/photos/photoTexts';
import type { PhotoViewerProps } from '@/core/ui/photos/PhotoViewerModal';
import { radius, space } from '@/core/ui/scale';
import type { Photo } from '@/records/trip';

import { photoColumns, USUAL_SHAPE } from './photoColumns';
import { isFromGoogle } from './photoSource';
import { PhotoTile } from './PhotoTile';
import { placePhotoTexts } from './placePhotoTexts';
import { usePhotos } from './usePhotos';

const PhotoViewer = lateView<PhotoViewerProps>(() =>
  import('@/core/ui/photos/PhotoViewerModal').then((file) => file.PhotoViewerModal),
);

interface Props {
  photos: readonly Photo[] | null | undefined;
  /** Of the place. */
  name: string;
  /** Side by side to scroll through, where there is little height. */
  strip?: boolean;
}

/** The photos of a place. A press opens them over the whole screen. Without any, nothing is drawn. */
export function PlacePhotos({ photos, name, strip = false }: Props) {
  const t = useTexts(photoTexts, placePhotoTexts, commonTexts);
  const { shown, index, open, fail } = usePhotos(photos);
  const [shapes, setShapes] = useState<Record<string, number>>({});
  if (!shown.length) return null;

  const shapeOf = ({ url, width, height }: Photo) =>
    shapes[url] ?? (width && height ? width / height : USUAL_SHAPE);
  const frameOf = (photo: Photo) =>
    // One that stands alone is as wide as the card.
    strip ? styles.inStrip : { aspectRatio: shown.length > 1 ? shapeOf(photo) : WIDE };
  const tile = (photo: Photo) => {
    const place = { n: shown.indexOf(photo) + 1, total: shown.length };
    const { url } = photo;
    return (
      <View key={url} style={frameOf(photo)}>
        <PhotoTile
          photo={photo}
          label={t('common.labelled', { label: name, text: t('photos.photo_of', place) })}
          onPress={() => open(url)}
          onShape={(shape) => {
            if (Math.abs(shape - shapeOf(photo)) > 0.01)
              setShapes((known) => ({ ...known, [url]: shape }));
          }}
          onError={() => fail(url)}
        />
      </View>
    );
  };
  const sourcesOf = (photo: Photo) => {
    const { author_name: author } = photo;
    const by = author && t('destination.photo_by', { name: author });
    return [by, isFromGoogle(photo) && 'Google'].filter(Boolean).join(' · ');
  };
  return (
    <>
      {strip ? (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={styles.strip}
        >
          {shown.map(tile)}
        </ScrollView>
      ) : (
        <View style={styles.columns}>
          {photoColumns(shown, shapeOf).map((column, i) => (
            <View key={i} style={styles.column}>
              {column.map(tile)}
            </View>
          ))}
        </View>
      )}
      {index >= 0 && (
        <PhotoViewer
          photos={shown.map(({ url }) => url)}
          initialIndex={index}
          onIndexChange={(next) => open(shown[next].url)}
          onPhotoError={fail}
          onClose={() => open(null)}
          caption={name}
          subcaption={sourcesOf(shown[index])}
        />
      )}
    </>
  );
}

const GAP = 3;
const WIDE = 2.2;

const styles = StyleSheet.create({
  strip: { gap: space.s },
  inStrip: { width: 150, height: 108, borderRadius: radius.s, overflow: 'hidden' },
  columns: { flexDirection: 'row', gap: GAP },
  column: { flex: 1, gap: GAP },
});
