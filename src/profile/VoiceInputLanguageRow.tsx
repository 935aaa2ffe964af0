import { LANGUAGE_OPTIONS, type LocaleCode } from '@/core/texts/locales';
import { useTexts } from '@/core/texts/useTexts';
import { ChoiceRow } from '@/core/ui/ChoiceRow';
import { selectSpeechLanguage, useAudioLanguage } from '@/hearing/speechLanguage';

import { profileTexts } from './profileTexts';

/** The language in which the traveller speaks to the app. It can be another than that of its texts. */
export function VoiceInputLanguageRow() {
  const t = useTexts(profileTexts);
  const { selectedLanguage } = useAudioLanguage();
  return (
    <ChoiceRow
      icon="mic"
      title={t('profile.voice_input_language')}
      value={LANGUAGE_OPTIONS.find(({ value }) => value === selectedLanguage)?.label}
      question={t('profile.voice_input_language')}
      options={LANGUAGE_OPTIONS}
      selected={selectedLanguage as LocaleCode}
      onSelect={(language) => void selectSpeechLanguage(language)}
      disabled={!selectedLanguage}
      testID="profile-voice-language-row"
    />
  );
}
