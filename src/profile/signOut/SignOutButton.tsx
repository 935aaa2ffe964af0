import { useState } from 'react';

import { session } from '@/core/session/session';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import type { DialogButton } from '@/core/ui/DialogQuestion';
import { router } from '@/core/ui/router';

import type { Profile } from '../profile.types';
import { leaveOnceSent, leaving, stay } from './leaveOnceSent';
import { signOutTexts } from './signOutTexts';
import { unsentWords } from './unsentWords';

/** Says what would be lost before it signs out, and can wait until that is sent. */
export function SignOutButton({ profile: { home } }: { profile: Profile }) {
  const t = useTexts(signOutTexts, commonTexts);
  const [busy, setBusy] = useState(false);

  async function leave(): Promise<void> {
    try {
      await session.signOut();
      router.replace(home);
    } catch (error) {
      console.warn('[profile] sign-out failed:', error);
      dialog.notice(t('common.error'), t('profile.sign_out_failed'));
    }
  }

  const { awaited } = useStore(leaving);

  async function ask(): Promise<void> {
    setBusy(true);
    const unsent = await session.unsent().finally(() => setBusy(false));
    const cancel: DialogButton = { text: t('common.cancel'), style: 'cancel' };
    const go = { style: 'destructive', onPress: () => void leave() } as const;
    dialog.ask({
      title: t('profile.sign_out'),
      ...(unsent.length
        ? {
            message: t('profile.unsent', { list: unsentWords(unsent) }),
            buttons: [
              { text: t('profile.wait_until_sent'), onPress: () => void leaveOnceSent(unsent) },
              { text: t('profile.sign_out_anyway'), ...go },
              cancel,
            ],
          }
        : {
            message: t('profile.sign_out_confirm'),
            buttons: [cancel, { text: t('profile.sign_out'), ...go }],
          }),
    });
  }

  // After a new start of the app, nobody has looked yet for what it is.
  if (awaited?.length)
    return (
      <Banner icon="sign-out" text={t('profile.waiting_to_send', { list: unsentWords(awaited) })}>
        <Button
          small
          kind="secondary"
          title={t('profile.stay_signed_in')}
          onPress={() => void stay()}
        />
      </Banner>
    );
  return (
    <Button
      wide
      kind="secondary"
      icon="sign-out"
      title={t('profile.sign_out')}
      busy={busy}
      onPress={() => void ask()}
    />
  );
}
