import { useState } from 'react';

import { currencyOptions, DEFAULT_CURRENCY } from '@/core/texts/currencies';
import { LANGUAGE_OPTIONS } from '@/core/texts/locales';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { PickerModal } from '@/core/ui/PickerModal';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import type { User } from '@/records/user';

import { profileTexts } from './profileTexts';
import { useAccountSettings } from './useAccountSettings';

export function PreferencesSection({ user }: { user: User }) {
  const t = useTexts(profileTexts);
  const locale = useLocale();
  const { changing, changeLanguage, changeCurrency } = useAccountSettings();
  const [picking, setPicking] = useState<'language' | 'currency' | null>(null);
  const currency = user.preferred_currency || DEFAULT_CURRENCY;
  const close = () => setPicking(null);
  return (
    <>
      <RowGroup title={t('profile.preferences')}>
        <Row
          icon="globe"
          title={t('profile.language')}
          value={LANGUAGE_OPTIONS.find(({ value }) => value === locale)?.label}
          busy={changing === 'language'}
          disabled={!!changing}
          opens
          onPress={() => setPicking('language')}
          testID="profile-language-row"
        />
        <Row
          icon="cash"
          title={t('profile.currency')}
          value={currency}
          busy={changing === 'currency'}
          disabled={!!changing}
          opens
          onPress={() => setPicking('currency')}
          testID="profile-currency-row"
        />
      </RowGroup>
      <PickerModal
        visible={picking === 'language'}
        title={t('profile.select_language')}
        options={LANGUAGE_OPTIONS}
        selectedValue={locale}
        onSelect={changeLanguage}
        onClose={close}
      />
      <PickerModal
        visible={picking === 'currency'}
        title={t('profile.select_currency')}
        options={currencyOptions(locale, currency)}
        selectedValue={currency}
        onSelect={changeCurrency}
        onClose={close}
      />
    </>
  );
}
