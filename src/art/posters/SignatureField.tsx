import { ActivityIndicator } from 'react-native';

import { textIn } from '@/core/texts/texts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { TextField } from '@/core/ui/TextField';

import type { PosterDesk } from './posterDesk';
import { SIGNATURE_MAX_LENGTH } from './posterRules';
import { posterTexts } from './posterTexts';

export function SignatureField({ desk }: { desk: PosterDesk }) {
  const t = useTexts(posterTexts);
  const locale = useLocale();
  const { text, problem, isChecking } = useStore(desk.signature.store);
  return (
    <TextField
      label={t('trip_summary_generator.signature.label')}
      placeholder={t('trip_summary_generator.signature.placeholder')}
      hint={t('trip_summary_generator.signature.hint')}
      // The backend's own words are no key, and come back as they are.
      error={problem && textIn(locale, problem)}
      value={text}
      maxLength={SIGNATURE_MAX_LENGTH}
      autoCorrect={false}
      returnKeyType="done"
      onChangeText={desk.signature.type}
      onBlur={() => void desk.sign()}
      trailing={isChecking && <ActivityIndicator style={{ marginEnd: 24 }} />}
      testID="trip-summary-signature-input"
    />
  );
}
