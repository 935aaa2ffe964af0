import { EmptyState } from '@/core/ui/EmptyState';
import { Screen } from '@/core/ui/Screen';
import { useTexts } from '@/core/texts/useTexts';
import { router } from '@/core/ui/router';

import { shellTexts } from './shellTexts';

export function NotFoundScreen() {
  const t = useTexts(shellTexts);
  return (
    <Screen back title={t('notFound.title')}>
      <EmptyState
        icon="compass"
        text={t('notFound.message')}
        action={{ title: t('notFound.goHome'), onPress: () => router.replace('/') }}
      />
    </Screen>
  );
}
