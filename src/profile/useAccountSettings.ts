import { useState } from 'react';

import { apiSend } from '@/core/client/apiFetch';
import { getNetworkErrorMessage, isNetworkError } from '@/core/client/networkErrors';
import { repeatable } from '@/core/client/repeatable';
import { useAuth } from '@/core/session/useAuth';
import { sameUser } from '@/core/session/sameUser';
import { session } from '@/core/session/session';
import { commonTexts } from '@/core/texts/commonTexts';
import type { LocaleCode } from '@/core/texts/locales';
import { setLocale } from '@/core/texts/texts';
import { dialog } from '@/core/ui/dialog';
import type { User } from '@/records/user';
import { clearFeaturedTripsCache } from '@/trips/copies/caches/featuredTripsCache';

import { profileTexts } from './profileTexts';

/** The settings that the account keeps, so that they follow the traveller to another phone. */
export function useAccountSettings() {
  const { user, updateUser, refreshUser } = useAuth();
  const [changing, setChanging] = useState<'language' | 'currency' | null>(null);

  async function change(
    what: 'language' | 'currency',
    value: Partial<User>,
    save: () => Promise<unknown>,
  ) {
    if (!user || changing) return;
    const isHere = sameUser();
    setChanging(what);
    try {
      await save();
      if (!isHere()) return;
      await updateUser({ ...session.store.getState().user!, ...value });
    } catch (error) {
      console.warn('[profile] update failed:', error);
      const reason = isNetworkError(error)
        ? profileTexts.t('profile.update_failed')
        : getNetworkErrorMessage(error);
      if (isHere()) dialog.notice(commonTexts.t('common.error'), reason);
      return;
    } finally {
      setChanging(null);
    }
    if (value.preferred_language) {
      await clearFeaturedTripsCache();
      setLocale(value.preferred_language);
    }
    await refreshUser();
  }

  return {
    changing,
    changeLanguage(locale: LocaleCode): void {
      if (locale !== user?.preferred_language)
        void change('language', { preferred_language: locale }, () =>
          apiSend('/change_locale', repeatable('POST', { locale, manual: 'true' })),
        );
    },
    changeCurrency(currency: string): void {
      if (currency !== user?.preferred_currency)
        void change('currency', { preferred_currency: currency }, () =>
          apiSend('/profile', repeatable('PATCH', { user: { preferred_currency: currency } })),
        );
    },
  };
}

export type AccountSettings = ReturnType<typeof useAccountSettings>;
