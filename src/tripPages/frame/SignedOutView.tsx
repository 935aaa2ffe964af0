import { openSignIn } from '@/account/signIn/openSignIn';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import type { ButtonProps } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';

import { frameTexts } from './frameTexts';

/** In place of a trip that somebody keeps in their account. It shows as soon as they signed in. */
export function SignedOutView({ elsewhere }: { elsewhere: ButtonProps }) {
  const t = useTexts(frameTexts, commonTexts);
  return (
    <EmptyState
      icon="lock"
      title={t('trip.sign_in_to_view')}
      action={{
        title: t('common.sign_in'),
        icon: 'user',
        onPress: () => openSignIn({ reason: 'view_full_trip' }),
      }}
      secondAction={elsewhere}
    />
  );
}
