import { openSignIn } from '@/account/signIn/openSignIn';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';

/** In place of a trip that only its traveller can change. */
export function SignInToEdit({ title }: { title: string }) {
  const t = useTexts(commonTexts);
  return (
    <EmptyState
      icon="lock"
      title={title}
      action={{
        title: t('common.sign_in'),
        icon: 'user',
        onPress: () => openSignIn({ reason: 'modify_trip' }),
      }}
    />
  );
}
