/*
 * Shows one of two things, depending on `pending_deletion` in the given profile: a quiet button
 * that leads to the deletion screen, or a warning banner whose button takes the deletion back. The
 * second asks first, and `busy` marks that button while the request runs.
 */
import { useState } from 'react';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { pushOnce } from '@/core/ui/pushOnce';

import type { Profile } from '../profile.types';
import { deletionTexts } from './deletionTexts';
import { keepAccount } from './keepAccount';

/** The way to delete the account, or back from it while the backend still keeps it. */
export function DeletionEntry({ profile }: { profile: Profile }) {
  const t = useTexts(deletionTexts, commonTexts);
  const [busy, setBusy] = useState(false);

  async function keep(): Promise<void> {
    setBusy(true);
    // `keepAccount` catches a failed request and tells the traveller itself, so no `try` is needed
    // here for `busy` to be lifted again.
    await keepAccount();
    setBusy(false);
  }

  const askToKeep = () =>
    dialog.ask({
      title: t('profile.cancel_deletion'),
      message: t('profile.cancel_deletion_confirm'),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('profile.cancel_deletion'), onPress: () => void keep() },
      ],
    });

  // Decided by the profile that is passed in; `keep` changes nothing here but `busy`.
  if (!profile.user.pending_deletion)
    return (
      <Button
        kind="quiet"
        small
        title={t('profile.delete_account')}
        onPress={() => void pushOnce('/delete-account')}
      />
    );
  return (
    <Banner
      kind="warning"
      title={t('profile.deletion_pending')}
      text={t('profile.deletion_pending_message')}
    >
      <Button
        kind="secondary"
        small
        title={t('profile.cancel_deletion')}
        busy={busy}
        onPress={askToKeep}
      />
    </Banner>
  );
}
