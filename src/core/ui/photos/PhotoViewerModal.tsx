import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { freeOrientation } from '@/platform/screen/orientation';

import { commonTexts } from '../../texts/commonTexts';
import { useTexts } from '../../texts/useTexts';
import { IconButton } from '../IconButton';
import type { MenuItem } from '../Menu';
import { MenuButton } from '../MenuButton';
import { Overlay } from '../Overlay';
import { radius, space, touch } from '../scale';
import { Scrim } from '../Scrim';
import { Text } from '../Text';
import { PhotoPages } from './PhotoPages';
import { photoTexts } from './photoTexts';
import { ZoomablePage } from './ZoomablePage';

export interface PhotoViewerProps {
  /** Addresses or stored pictures. It is open as long as there are any. */
  photos: readonly string[] | null;
  initialIndex?: number;
  onIndexChange?: (index: number) => void;
  onClose: () => void;
  /** A photo can't be shown. Who leaves it out of `photos` says by `initialIndex` where to go on. */
  onPhotoError?: (photo: string) => void;
  /** In place of a caption, for pictures that have words at their foot. */
  title?: string;
  caption?: string | null;
  subcaption?: string | null;
  /** What can be done with the photo in sight. */
  menuActions?: (index: number) => MenuItem[];
  menuLabel?: string;
  /** Below the words: what most people come for. */
  buttons?: (index: number) => ReactNode;
}

/** Photos over the whole window. While it is open, the phone may be turned. */
export function PhotoViewerModal(props: PhotoViewerProps) {
  const t = useTexts(photoTexts);
  const { photos, onClose } = props;
  if (!photos?.length) return null;
  return (
    <Overlay visible label={t('photos.viewer')} onClose={onClose}>
      <Viewer {...props} photos={photos} />
    </Overlay>
  );
}

interface ViewerProps extends PhotoViewerProps {
  photos: readonly string[];
}

function Viewer({
  photos,
  initialIndex = 0,
  onIndexChange,
  onClose,
  onPhotoError,
  title,
  caption,
  subcaption,
  menuActions,
  menuLabel = '',
  buttons,
}: ViewerProps) {
  const t = useTexts(photoTexts, commonTexts);
  const { width, height } = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const [chosen, setChosen] = useState(initialIndex);
  const [given, setGiven] = useState(initialIndex);
  if (given !== initialIndex) {
    setGiven(initialIndex);
    setChosen(initialIndex);
  }
  const [zoomedPhoto, setZoomedPhoto] = useState<string | null>(null);
  useEffect(freeOrientation, []);

  const last = photos.length - 1;
  const index = Math.min(chosen, last);
  const show = (next: number) => {
    setChosen(next);
    onIndexChange?.(next);
  };
  const actions = menuActions?.(index) ?? [];
  const edges = { start: space.s + insets.left, end: space.s + insets.right };
  return (
    <GestureHandlerRootView style={styles.ground}>
      <PhotoPages
        count={photos.length}
        index={index}
        onIndexChange={show}
        width={width}
        height={height}
        // A zoomed photo that was taken away locks nothing any more.
        locked={zoomedPhoto === photos[index]}
        page={(i) => (
          <ZoomablePage
            key={photos[i]}
            uri={photos[i]}
            alt={t('photos.photo_of', { n: i + 1, total: photos.length })}
            width={width}
            height={height}
            active={i === index}
            onError={() => onPhotoError?.(photos[i])}
            onZoomChange={(zoomed) => setZoomedPhoto(zoomed ? photos[i] : null)}
          />
        )}
      />
      <View style={[styles.bar, edges, { top: insets.top + space.s }]}>
        <IconButton kind="floating" icon="close" label={t('common.close')} onPress={onClose} />
        {last > 0 && (
          <View style={styles.steps}>
            <IconButton
              kind="floating"
              icon="chevron-back"
              label={t('common.previous')}
              disabled={index === 0}
              onPress={() => show(index - 1)}
            />
            <Text weight="medium" lightColor="#FFFFFF" darkColor="#FFFFFF" style={styles.count}>
              {`${index + 1} / ${photos.length}`}
            </Text>
            <IconButton
              kind="floating"
              icon="chevron-forward"
              label={t('common.next')}
              disabled={index === last}
              onPress={() => show(index + 1)}
            />
          </View>
        )}
        {actions.length ? (
          <MenuButton kind="floating" label={menuLabel} items={actions} />
        ) : (
          <View style={styles.noMenu} />
        )}
      </View>
      {!!title && (
        <View style={[styles.title, { top: insets.top + space.m + touch }]}>
          <Text size="small" lightColor="#FFFFFF" darkColor="#FFFFFF" style={styles.count}>
            {title}
          </Text>
        </View>
      )}
      {(caption || subcaption || buttons) && (
        <View style={styles.foot}>
          <Scrim />
          <View style={[styles.words, { paddingBottom: insets.bottom + space.xl }]}>
            {!!caption && (
              <Text numberOfLines={4} lightColor="#FFFFFF" darkColor="#FFFFFF">
                {caption}
              </Text>
            )}
            {!!subcaption && (
              <Text size="small" numberOfLines={1} lightColor="#D4D8DC" darkColor="#D4D8DC">
                {subcaption}
              </Text>
            )}
            {buttons && <View style={styles.buttons}>{buttons(index)}</View>}
          </View>
        </View>
      )}
    </GestureHandlerRootView>
  );
}

const styles = StyleSheet.create({
  ground: { flex: 1, backgroundColor: '#000000' },
  bar: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  steps: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  // Readable on a pale picture too.
  count: {
    paddingHorizontal: space.s,
    borderRadius: radius.s,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
    overflow: 'hidden',
  },
  noMenu: { width: touch },
  title: { position: 'absolute', alignSelf: 'center', pointerEvents: 'none' },
  foot: { position: 'absolute', bottom: 0, start: 0, end: 0, pointerEvents: 'box-none' },
  words: {
    gap: space.xs,
    paddingTop: 80,
    paddingHorizontal: space.l + space.xs,
    pointerEvents: 'box-none',
  },
  buttons: {
    flexDirection: 'row',
    justifyContent: 'center',
    gap: space.xl,
    marginTop: space.m,
    pointerEvents: 'box-none',
  },
});
