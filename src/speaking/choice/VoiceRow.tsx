import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Card } from '@/core/ui/Card';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import type { CatalogVoice } from '../voiceCatalog';
import { voiceChoiceTexts } from './voiceChoiceTexts';
import { regionOf } from './voiceGroups';
import { voiceTagTexts } from './voiceTagTexts';

type TagKey = keyof typeof voiceTagTexts.rows;

type Props = {
  voice: CatalogVoice;
  flag: string;
  chosen: boolean;
  playing: boolean;
  /** Voices that aren't on the phone can't be heard, and so not be chosen. */
  disabled: boolean;
  onPlay: () => void;
  onChoose: () => void;
};

export function VoiceRow({ voice, flag, chosen, playing, disabled, onPlay, onChoose }: Props) {
  const t = useTexts(voiceChoiceTexts, voiceTagTexts);
  const { colors } = useColors();
  const { displayName: name, gender, tags } = voice;
  return (
    <Card style={[styles.row, { borderColor: chosen ? colors.primary : colors.border }]}>
      <View style={styles.words}>
        <View style={styles.line}>
          <Text weight="medium">{name}</Text>
          <Text size="small">{flag}</Text>
          <Badge text={gender === 'female' ? '♀' : '♂'} />
        </View>
        <Text size="small" color="textSecondary">
          {tags.map((tag) => t(`voice_choice.tag_${tag}` as TagKey)).join(' · ')}
        </Text>
        {chosen && (
          <View style={styles.line}>
            <Badge
              kind="info"
              text={t('voice_choice.chosen_for', {
                language: t(`voice_choice.lang_${regionOf(voice)}`),
              })}
            />
          </View>
        )}
      </View>
      <IconButton
        icon={playing ? 'stop' : 'play'}
        kind="tinted"
        color="primary"
        size={20}
        label={t(playing ? 'voice_choice.stop' : 'voice_choice.hear', { name })}
        disabled={disabled}
        onPress={onPlay}
      />
      <IconButton
        icon="check"
        kind={chosen ? 'primary' : 'tinted'}
        size={20}
        label={t('voice_choice.choose', { name })}
        selected={chosen}
        disabled={disabled}
        onPress={onChoose}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingVertical: space.m,
    borderWidth: 1,
  },
  words: { flex: 1, gap: space.xs },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
});
