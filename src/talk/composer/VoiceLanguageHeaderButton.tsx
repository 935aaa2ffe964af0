/*
 * Shows the flag and code of the chosen speech language, and opens a picker to change it. The
 * choice is read from `useAudioLanguage` and written through `selectSpeechLanguage`; the component
 * itself only remembers whether the picker is open. A new language therefore appears on the button
 * once the hook returns it.
 */
import { useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { getLocaleByCode, LANGUAGE_OPTIONS, type LocaleCode } from '@/core/texts/locales';
import { useTexts } from '@/core/texts/useTexts';
import { PickerModal } from '@/core/ui/PickerModal';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { selectSpeechLanguage, useAudioLanguage } from '@/hearing/speechLanguage';

import { composerTexts } from './composerTexts';

/** The language in which the traveller speaks to the app, and the way to another. */
export function VoiceLanguageHeaderButton() {
  const t = useTexts(composerTexts, commonTexts);
  const { colors } = useColors();
  const { selectedLanguage } = useAudioLanguage();
  const [choosing, setChoosing] = useState(false);
  const locale = selectedLanguage ? getLocaleByCode(selectedLanguage) : null;
  // With no language chosen, or none found for its code, nothing is drawn. This return has to stay
  // below the hooks, since React needs the same hooks called on every render.
  if (!locale) return null;
  // Sighted users see a flag and a code such as DE. A screen reader gets the purpose of the button
  // and the language's own name instead.
  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t('common.labelled', {
          label: t('audio.change_language'),
          text: locale.nativeName,
        })}
        hitSlop={4}
        onPress={() => setChoosing(true)}
        style={({ pressed }) => [
          styles.button,
          pressed && { backgroundColor: colors.buttonSecondaryPressed },
        ]}
      >
        <Text maxFontSizeMultiplier={1.3}>{locale.flag}</Text>
        <Text size="small" weight="medium" maxFontSizeMultiplier={1.3}>
          {locale.code.toUpperCase()}
        </Text>
      </Pressable>
      <PickerModal
        visible={choosing}
        title={t('audio.select_language')}
        text={t('audio.select_language_description')}
        options={LANGUAGE_OPTIONS}
        selectedValue={locale.code}
        onSelect={(language: LocaleCode) => void selectSpeechLanguage(language)}
        onClose={() => setChoosing(false)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    minHeight: touch,
    paddingHorizontal: space.s,
    borderRadius: radius.round,
  },
});
