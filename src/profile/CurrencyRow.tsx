import { currencyOptions, DEFAULT_CURRENCY } from '@/core/texts/currencies';
import { useTexts } from '@/core/texts/useTexts';
import { ChoiceRow } from '@/core/ui/ChoiceRow';

import type { Profile } from './profile.types';
import { profileTexts } from './profileTexts';

export function CurrencyRow({ profile: { user, locale, settings } }: { profile: Profile }) {
  const t = useTexts(profileTexts);
  const currency = user.preferred_currency || DEFAULT_CURRENCY;
  return (
    <ChoiceRow
      icon="cash"
      title={t('profile.currency')}
      value={currency}
      question={t('profile.select_currency')}
      options={currencyOptions(locale, currency)}
      selected={currency}
      onSelect={settings.changeCurrency}
      busy={settings.changing === 'currency'}
      disabled={!!settings.changing}
      testID="profile-currency-row"
    />
  );
}
