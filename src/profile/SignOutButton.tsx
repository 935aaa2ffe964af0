import type { Href } from 'expo-router';

import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { router } from '@/core/ui/router';

import type { Profile } from './profile.types';
import { profileTexts } from './profileTexts';

export function SignOutButton({ profile: { home } }: { profile: Profile }) {
  const t = useTexts(profileTexts, commonTexts);
  const { signOut } = useAuth();

  async function leave(): Promise<void> {
    try {
      await signOut();
      router.replace(home as Href);
    } catch (error) {
      console.warn('[profile] sign-out failed:', error);
      dialog.notice(t('common.error'), t('profile.sign_out_failed'));
    }
  }

  const ask = () =>
    dialog.ask({
      title: t('profile.sign_out'),
      message: t('profile.sign_out_confirm'),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('profile.sign_out'), style: 'destructive', onPress: () => void leave() },
      ],
    });

  return (
    <Button wide kind="secondary" icon="sign-out" title={t('profile.sign_out')} onPress={ask} />
  );
}
