import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { ProfileButton } from '@/account/header/ProfileButton';
import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Drawing } from '@/platform/drawing/drawing';

import { heroScene, SCENE_HEIGHT, skyColor } from './heroScene';
import { planTexts } from './planTexts';
import { Sailboat } from './Sailboat';

/** The form lies over the picture's foot. */
const FOOT = 76;
/** Of the hills above the form, where enlarged words would be hard to read. */
const HILLS = 64;
/** With less of it, measured in lines of text, the words must leave room for the form. */
const ROOM_FOR_WORDS = 450;

type Props = {
  maxWidth: number;
  /** A trip is being planned. */
  sailing: boolean;
};

export function PlanHero({ maxWidth, sailing }: Props) {
  const { width, height, fontScale } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  const { colors, isDarkMode } = useColors();
  const t = useTexts(planTexts);
  const isTight = height / fontScale < ROOM_FOR_WORDS;
  return (
    <View style={{ minHeight: SCENE_HEIGHT - FOOT, backgroundColor: skyColor(isDarkMode) }}>
      <View style={styles.scene} aria-hidden>
        <Drawing
          width={width}
          height={SCENE_HEIGHT}
          shapes={heroScene(width, isDarkMode, colors.background)}
        />
        <Sailboat width={width} sailing={sailing} isDark={isDarkMode} />
      </View>
      <View style={[styles.header, { maxWidth, paddingTop: top + space.s }]}>
        <IconButton
          icon="list"
          color="primary"
          label={t('trip.open_my_trips')}
          onPress={() => void pushOnce('/my-trips')}
        />
        <ProfileButton />
      </View>
      <View style={[styles.words, { maxWidth, paddingBottom: fontScale > 1 ? HILLS : 0 }]}>
        <Text heading size={isTight ? 'title' : 'hero'} weight="bold">
          {t('trip.where_to_go')}
        </Text>
        {!isTight && <Text color="textSecondary">{t('trip.where_to_go_subtitle')}</Text>}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  scene: { position: 'absolute', bottom: -FOOT, start: 0, end: 0, height: SCENE_HEIGHT },
  header: {
    width: '100%',
    alignSelf: 'center',
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: space.s,
  },
  words: {
    width: '100%',
    alignSelf: 'center',
    paddingHorizontal: space.xl,
    gap: space.s,
  },
});
