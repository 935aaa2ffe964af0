import { Pressable, StyleSheet, View } from 'react-native';

import { MARK_UNITS, providerMarks } from '@/account/signIn/providerMarks';
import { useTexts } from '@/core/texts/useTexts';
import { openLink } from '@/core/ui/links';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { Drawing } from '@/platform/drawing/drawing';
import { Picture } from '@/platform/pictures/pictures';
import type { Photo } from '@/records/trip';

import { authorPage, isFromGoogle } from './photoSource';
import { placePhotoTexts } from './placePhotoTexts';

const WHITE = '#FFFFFF';

interface Props {
  photo: Photo;
  label: string;
  onPress: () => void;
  onShape: (shape: number) => void;
  onError: () => void;
}

/** One photo, as large as its frame, with the names of those who gave it. */
export function PhotoTile({ photo, label, onPress, onShape, onError }: Props) {
  const t = useTexts(placePhotoTexts);
  const { url, author_name: author } = photo;
  const page = authorPage(photo);
  return (
    <View style={styles.fill}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={label}
        onPress={onPress}
        style={styles.fill}
      >
        <Picture
          uri={url}
          alt=""
          onLoad={({ width, height }) => width && height && onShape(width / height)}
          onError={onError}
          style={styles.fill}
        />
      </Pressable>
      {isFromGoogle(photo) && <GoogleMark />}
      {!!author && (
        <Pressable
          accessibilityRole={page ? 'link' : undefined}
          accessibilityLabel={t('destination.photo_by', { name: author })}
          disabled={!page}
          hitSlop={space.s}
          onPress={() => page && void openLink(page)}
          style={styles.author}
        >
          <Text
            size="caption"
            numberOfLines={1}
            maxFontSizeMultiplier={1.2}
            lightColor={WHITE}
            darkColor={WHITE}
          >
            {author}
          </Text>
        </Pressable>
      )}
    </View>
  );
}

const GoogleMark = () => (
  <View style={styles.mark}>
    <Drawing width={12} height={12} units={MARK_UNITS} shapes={providerMarks.google(WHITE)} />
  </View>
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  mark: {
    position: 'absolute',
    bottom: space.xs,
    start: space.xs,
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    backgroundColor: WHITE,
    pointerEvents: 'none',
  },
  author: {
    position: 'absolute',
    bottom: space.xs,
    end: space.xs,
    maxWidth: '70%',
    paddingHorizontal: 6,
    borderRadius: radius.s,
    backgroundColor: 'rgba(0, 0, 0, 0.55)',
  },
});
