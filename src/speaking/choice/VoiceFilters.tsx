import { ScrollView, StyleSheet, View } from 'react-native';

import { SUPPORTED_LOCALES } from '@/core/texts/locales';
import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';

import { voiceChoiceTexts } from './voiceChoiceTexts';
import { VOICE_REGIONS, type VoiceFilter } from './voiceGroups';

const COMING = ['ja', 'ko', 'de', 'ar'].flatMap((code) =>
  SUPPORTED_LOCALES.filter((locale) => locale.code === code),
);

type Props = { filter: VoiceFilter; onChange: (filter: VoiceFilter) => void };

/** One language and one gender at a time; a second press takes the filter off. */
export function VoiceFilters({ filter, onChange }: Props) {
  const t = useTexts(voiceChoiceTexts);
  const toggle = (change: VoiceFilter) => {
    const [[name, value]] = Object.entries(change);
    const isOn = filter[name as keyof VoiceFilter] === value;
    onChange({ ...filter, [name]: isOn ? undefined : value });
  };
  return (
    <View style={styles.bar}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.languages}
        contentContainerStyle={styles.chips}
      >
        {VOICE_REGIONS.map(({ region, flag }) => (
          <Chip
            key={region}
            title={flag}
            label={t('voice_choice.only', { language: t(`voice_choice.lang_${region}`) })}
            selected={filter.region === region}
            onPress={() => toggle({ region })}
            style={styles.chip}
          />
        ))}
        {COMING.map(({ code, flag, nativeName }) => (
          <Chip
            key={code}
            disabled
            title={flag}
            label={t('voice_choice.coming_soon', { language: nativeName })}
            onPress={() => {}}
            style={styles.chip}
          />
        ))}
      </ScrollView>
      <View style={styles.chips}>
        <Chip
          title="♀"
          label={t('voice_choice.female_voices')}
          selected={filter.gender === 'female'}
          onPress={() => toggle({ gender: 'female' })}
          style={styles.chip}
        />
        <Chip
          title="♂"
          label={t('voice_choice.male_voices')}
          selected={filter.gender === 'male'}
          onPress={() => toggle({ gender: 'male' })}
          style={styles.chip}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: space.m },
  languages: { flex: 1 },
  chips: { flexDirection: 'row', gap: space.xs, paddingVertical: space.xs },
  chip: { paddingHorizontal: space.m },
});
