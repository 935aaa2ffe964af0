import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Chip } from '@/core/ui/Chip';
import { Overlay } from '@/core/ui/Overlay';
import { ProgressBar } from '@/core/ui/ProgressBar';
import { readingWidth, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { Crop } from '@/platform/pictures/photos.types';

import { avatarTexts } from './avatarTexts';
import {
  CENTRED,
  coverFrame,
  cropRectangle,
  MAX_ZOOM,
  MIN_ZOOM,
  presetOf,
  type Size,
  ZOOM_PRESETS,
} from './cropFrame';
import { CropStage } from './CropStage';

/** Beside the frame, so that one sees what is left out. */
const MARGIN = 40;
const WHITE = { lightColor: '#ffffff', darkColor: '#ffffff' };

type Props = {
  photo: Size & { uri: string };
  /** Fails when the part could not be cut out: everything stays as it is then. */
  onSave: (part: Crop) => Promise<void>;
  onClose: () => void;
};

/** The traveller chooses which part of a photo is their picture. */
export function AvatarCropModal({ photo, onSave, onClose }: Props) {
  const t = useTexts(avatarTexts, commonTexts);
  const insets = useSafeAreaInsets();
  const [side, setSide] = useState(0);
  const [zoom, setZoom] = useState(MIN_ZOOM);
  const [saving, setSaving] = useState(false);
  const placing = useSharedValue(CENTRED);

  const fit = ({ width, height }: Size) =>
    setSide(Math.max(0, Math.min(width, height) - 2 * MARGIN));
  const choose = (preset: number) => {
    setZoom(preset);
    placing.set(coverFrame({ ...placing.get(), zoom: preset }, photo));
  };
  const save = async () => {
    setSaving(true);
    await onSave(cropRectangle(coverFrame(placing.get(), photo), photo));
    setSaving(false);
  };
  return (
    <Overlay visible label={t('avatar.crop_title')} onClose={() => saving || onClose()}>
      <GestureHandlerRootView
        style={[
          styles.ground,
          { paddingTop: insets.top + space.l, paddingBottom: insets.bottom + space.l },
        ]}
      >
        <Text heading size="title" weight="bold" align="center" {...WHITE}>
          {t('avatar.crop_title')}
        </Text>
        <CropStage photo={photo} side={side} placing={placing} onRoom={fit} onZoom={setZoom} />
        <View style={styles.controls}>
          <Text size="small" weight="medium" align="center" {...WHITE}>
            {t('avatar.zoom')}
          </Text>
          <ProgressBar
            tinted
            label={t('avatar.zoom')}
            percent={Math.round(((zoom - MIN_ZOOM) / (MAX_ZOOM - MIN_ZOOM)) * 100)}
          />
          <View style={styles.presets} accessibilityRole="radiogroup">
            {ZOOM_PRESETS.map((preset) => (
              <Chip
                key={preset}
                role="radio"
                title={`${preset}x`}
                selected={presetOf(zoom) === preset}
                onPress={() => choose(preset)}
              />
            ))}
          </View>
          <View style={styles.actions}>
            <View style={styles.half}>
              <Button
                wide
                kind="secondary"
                title={t('common.cancel')}
                disabled={saving}
                onPress={onClose}
              />
            </View>
            <View style={styles.half}>
              <Button
                wide
                title={t('common.save')}
                busy={saving}
                disabled={!side}
                onPress={() => void save()}
              />
            </View>
          </View>
        </View>
      </GestureHandlerRootView>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  ground: { flex: 1, backgroundColor: '#000000' },
  controls: {
    width: '100%',
    maxWidth: readingWidth,
    alignSelf: 'center',
    paddingHorizontal: space.l,
    gap: space.m,
  },
  presets: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.s },
  actions: { flexDirection: 'row', gap: space.m, marginTop: space.s },
  half: { flex: 1 },
});
