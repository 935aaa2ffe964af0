/*
 * Lists the voices by region, lets each be played and chosen, and offers the download while they
 * aren't ready. Three sources meet here: `useVoices` for the state of the download,
 * `useVoiceSample` for what is playing, and the preferences service for the choices. A choice goes
 * out through `chooseVoice`, and the rows mark what the service holds, not what was pressed. The
 * filter and the folded regions live in this screen alone and are gone when it unmounts.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { FoldingTitle } from '@/core/ui/FoldingTitle';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { Text } from '@/core/ui/Text';

import { voicePreferencesService } from '../voicePreferences';
import { chooseVoice } from './chooseVoice';
import { useVoices } from './useVoices';
import { useVoiceSample } from './useVoiceSample';
import { voiceChoiceTexts } from './voiceChoiceTexts';
import { VoiceFilters } from './VoiceFilters';
import { groupVoices, type VoiceFilter, type VoiceRegion } from './voiceGroups';
import { SpeakingDownloadCard } from './SpeakingDownloadCard';
import { VoiceRow } from './VoiceRow';

/**
 * Gives the service the shape that `useStore` takes. It is made once, outside the component, so
 * each render passes the same object. Both functions are handed over detached from the service, so
 * neither may lean on `this` being it.
 */
const choices = {
  subscribe: voicePreferencesService.onChange,
  getState: voicePreferencesService.getState,
};

/** Who speaks each language: to be downloaded, heard and chosen. */
export function VoiceChoiceScreen() {
  const t = useTexts(voiceChoiceTexts);
  const { pack, isKnown, isReady } = useVoices();
  const { playing, play, stop } = useVoiceSample();
  // Holds voice ids by language, so a language has at most one chosen voice. The number of its
  // keys is the count shown as active, whatever the filter.
  const chosen = useStore(choices);
  // `void` keeps the result of `load` from React, which would take a returned value for a cleanup
  // function.
  useEffect(() => void voicePreferencesService.load(), []);
  const [filter, setFilter] = useState<VoiceFilter>({});
  // Holds the closed regions and not the open ones, so every group starts open, and a folded one
  // stays folded while a filter hides it.
  const [folded, setFolded] = useState<readonly VoiceRegion[]>([]);
  const toggle = (region: VoiceRegion) =>
    setFolded(
      folded.includes(region) ? folded.filter((one) => one !== region) : [...folded, region],
    );

  const groups = groupVoices(filter);
  // Counts what passes the filter, folded groups included: groups of 3 and 5 voices give 8, open
  // or not. At 0 the line that nothing matches appears.
  const available = groups.reduce((sum, { voices }) => sum + voices.length, 0);
  // The download card waits for `isKnown`, or it could show up before it is clear whether the
  // voices are there. Until `isReady` the rows are listed but disabled.
  return (
    <Screen back title={t('voice_choice.title')} contentStyle={styles.page}>
      {isKnown && !isReady && <SpeakingDownloadCard pack={pack} />}
      <View style={styles.counts}>
        <Count title={t('voice_choice.active')} count={Object.keys(chosen).length} />
        <Count title={t('voice_choice.available')} count={available} />
      </View>
      <VoiceFilters filter={filter} onChange={setFilter} />
      {!available && (
        <Text align="center" color="textSecondary" style={styles.nothing}>
          {t('voice_choice.no_voices_match')}
        </Text>
      )}
      {groups.map(({ region, flag, voices }) => (
        <View key={region} style={styles.group}>
          <FoldingTitle
            title={t(`voice_choice.lang_${region}`)}
            count={voices.length}
            isOpen={!folded.includes(region)}
            onToggle={() => toggle(region)}
          />
          {!folded.includes(region) &&
            voices.map((voice) => (
              <VoiceRow
                key={voice.id}
                voice={voice}
                flag={flag}
                chosen={chosen[voice.language] === voice.id}
                playing={playing === voice.id}
                disabled={!isReady}
                onPlay={() => void (playing === voice.id ? stop() : play(voice))}
                onChoose={() => void chooseVoice(voice)}
              />
            ))}
        </View>
      ))}
    </Screen>
  );
}

/**
 * `accessible` joins the number and its title into one element, which a screen reader reads
 * together.
 */
function Count({ title, count }: { title: string; count: number }) {
  return (
    <View accessible style={styles.count}>
      <Text size="title" weight="bold" align="center">
        {count}
      </Text>
      <Text size="small" color="textSecondary" align="center">
        {title}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.l },
  counts: { flexDirection: 'row' },
  count: { flex: 1 },
  group: { gap: space.s },
  nothing: { paddingVertical: space.xl },
});
