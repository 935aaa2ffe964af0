/*
 * Shows the photos of a pin as pages in a single frame, with the position, the menu, the
 * full-screen button and the upload status laid over the corners. The parent owns the index and
 * changes it through onIndexChange, so the pages, the counter and the status agree on the photo in
 * sight. The frame is worked out from all photos and the window, and each photo is then fitted
 * into that frame. The dots are a separate component, so that the parent can place them outside
 * the frame, and must be given the same index.
 */
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import type { MenuItem } from '@/core/ui/Menu';
import { MenuButton } from '@/core/ui/MenuButton';
import { PhotoPages } from '@/core/ui/photos/PhotoPages';
import { photoTexts } from '@/core/ui/photos/photoTexts';
import { radius, readingWidth, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { Picture } from '@/platform/pictures/pictures';

import { narrowPhotoFrame, pinPhotoFit, pinPhotoFrame } from '../photos/pinPhotoFrame';
import type { PinPhoto } from '../pin.types';
import { pinPhotoUri } from './pinPhoto';
import { pinViewTexts } from './pinViewTexts';

/**
 * Icon and text key for each status that gets a pill. An approved photo has no entry, so a new
 * status in PinPhoto needs either one here or a case of its own where this is read.
 */
const STATUS = {
  queued: ['upload', 'pin_photos.waiting_to_upload'],
  pending: ['hourglass', 'pin_photos.checking'],
} as const;

interface Props {
  photos: PinPhoto[];
  /** The one in sight. */
  index: number;
  onIndexChange: (index: number) => void;
  /** The words stand beside it, and not below. */
  isBeside: boolean;
  /** Left out where the photo in sight can't fill the screen. */
  onExpand?: () => void;
  /** What can be done with the photo in sight. */
  actions: MenuItem[];
}

/** The photos of a pin in its sheet, one at a time. */
export function PinPhotoCarousel({ photos, index, onIndexChange, isBeside, ...more }: Props) {
  const { onExpand, actions } = more;
  const t = useTexts(pinViewTexts, photoTexts);
  const window = useWindowDimensions();
  // The sheet's side margins come off after the width is capped at readingWidth, so on a wide
  // window the photos stop growing with the text column.
  const room = Math.min(window.width, readingWidth) - 2 * space.xl;
  // Beside the words the photo gets half of the room once the gap between the columns is taken
  // off, and may be taller, as nothing has to fit below it. In a window 800 high that passes on
  // 440 beside the words, and 360 above them.
  const frame = isBeside
    ? narrowPhotoFrame(photos, (room - space.l) / 2, 0.55 * window.height)
    : pinPhotoFrame(photos, room, 0.45 * window.height);
  // Needs at least one photo and an index within the list, as reading the status of a missing
  // photo throws. After a removal the parent must correct the index in the same render as the
  // list.
  const { status } = photos[index];
  // For an approved photo the empty list leaves both names undefined, and the pill at the bottom
  // is not drawn.
  const [icon, word] = status === 'approved' ? [] : STATUS[status];
  return (
    <View style={styles.frame}>
      <PhotoPages
        count={photos.length}
        index={index}
        onIndexChange={onIndexChange}
        width={frame.width}
        height={frame.height}
        page={(i) => (
          <Pressable
            accessibilityRole="imagebutton"
            accessibilityLabel={t('photos.photo_of', { n: i + 1, total: photos.length })}
            disabled={!onExpand}
            onPress={onExpand}
            style={styles.page}
          >
            <PagePhoto photo={photos[i]} fit={pinPhotoFit(photos[i], frame)} />
          </Pressable>
        )}
      />
      {photos.length > 1 && (
        <View style={[styles.pill, styles.top, styles.start]}>
          <Text size="caption" weight="bold" lightColor="#FFFFFF" darkColor="#FFFFFF">
            {`${index + 1} / ${photos.length}`}
          </Text>
        </View>
      )}
      {actions.length > 0 && (
        <View style={[styles.corner, styles.top, styles.end]}>
          <MenuButton
            kind="floating"
            size={20}
            label={t('pin_photos.photo_options')}
            items={actions}
          />
        </View>
      )}
      {onExpand && (
        <View style={[styles.corner, styles.bottom, styles.end]}>
          <IconButton
            kind="floating"
            size={20}
            icon="expand"
            label={t('pin_photos.view_full_screen')}
            onPress={onExpand}
          />
        </View>
      )}
      {icon && word && (
        <View aria-live="polite" style={[styles.pill, styles.bottom, styles.start]}>
          <Icon name={icon} size={14} tint="#FFFFFF" />
          <Text size="caption" lightColor="#FFFFFF" darkColor="#FFFFFF">
            {t(word)}
          </Text>
        </View>
      )}
    </View>
  );
}

/** A photo of another shape than the frame lies on its own colours. */
function PagePhoto({ photo, fit }: { photo: PinPhoto; fit: 'cover' | 'contain' }) {
  // Null when the photo has no address at all. The blurred copy is then left out, while the
  // picture itself is still laid out, so the page keeps its size.
  const uri = pinPhotoUri(photo);
  return (
    <>
      {fit === 'contain' && uri && (
        <Picture uri={uri} alt="" style={[StyleSheet.absoluteFill, styles.blurred]} />
      )}
      <Picture
        uri={uri}
        alt=""
        contentFit={fit}
        transition={150}
        style={[styles.page, fit === 'contain' && styles.clear]}
      />
    </>
  );
}

/**
 * Hidden from screen readers, because the label of each page already tells the position. A single
 * photo needs no dots, and nothing is drawn for it.
 */
export function PinPhotoDots({ count, index }: { count: number; index: number }) {
  if (count < 2) return null;
  return (
    <View aria-hidden style={styles.dots}>
      {Array.from({ length: count }, (_, i) => (
        <View key={i} style={[styles.dot, i === index && styles.here]} />
      ))}
    </View>
  );
}

/**
 * The frame clips its content, which also cuts off the blurred copy where its scale of 1.2 reaches
 * past the edge; the enlarging keeps the faded rim of the blur out of sight. Pills let touches
 * through, so a press on the counter still reaches the photo below it.
 */
const styles = StyleSheet.create({
  frame: { alignSelf: 'center', borderRadius: 14, overflow: 'hidden' },
  page: { flex: 1 },
  blurred: { filter: 'blur(24px)', transform: [{ scale: 1.2 }] },
  clear: { backgroundColor: 'transparent' },
  pill: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: 10,
    paddingVertical: space.xs,
    borderRadius: radius.round,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
    pointerEvents: 'none',
  },
  corner: { position: 'absolute' },
  top: { top: space.s },
  bottom: { bottom: space.s },
  start: { start: space.s },
  end: { end: space.s },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 6 },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: 'rgba(128, 138, 148, 0.45)' },
  here: { backgroundColor: '#0a7ae6' },
});
