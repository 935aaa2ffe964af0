import { LANGUAGE_OPTIONS } from '@/core/texts/locales';
import { useTexts } from '@/core/texts/useTexts';
import { ChoiceRow } from '@/core/ui/ChoiceRow';

import type { Profile } from './profile.types';
import { profileTexts } from './profileTexts';

export function LanguageRow({ profile: { locale, settings } }: { profile: Profile }) {
  const t = useTexts(profileTexts);
  return (
    <ChoiceRow
      icon="globe"
      title={t('profile.language')}
      value={LANGUAGE_OPTIONS.find(({ value }) => value === locale)?.label}
      question={t('profile.select_language')}
      options={LANGUAGE_OPTIONS}
      selected={locale}
      onSelect={settings.changeLanguage}
      busy={settings.changing === 'language'}
      disabled={!!settings.changing}
      testID="profile-language-row"
    />
  );
}
