import type { ComponentProps } from 'react';

import { clientTexts } from '@/core/client/clientTexts';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import type { ButtonProps } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';

type Props = {
  /** What is said when the search has found nothing, perhaps with other ways on than the criteria. */
  nothing: ComponentProps<typeof EmptyState>;
  /** Why the search has not been made; null when it has found nothing. */
  problem: string | null;
  /** Names what has gone wrong. */
  failure?: string;
  online: boolean;
  retry: () => void;
  /** Leads to the criteria. */
  change?: ButtonProps;
};

export function NoResults({ nothing, problem, failure, online, retry, change }: Props) {
  const t = useTexts(commonTexts, clientTexts);
  if (!problem) return <EmptyState action={change} {...nothing} />;
  return (
    <EmptyState
      icon={online ? 'error' : 'cloud-off'}
      title={online ? (failure ?? t('common.something_went_wrong')) : t('common.offline')}
      text={problem}
      action={{ title: t('common.retry'), icon: 'refresh', onPress: retry }}
      secondAction={change}
    />
  );
}
