import { clientTexts } from '@/core/client/clientTexts';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import type { ButtonProps } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import type { IconName } from '@/core/ui/iconPaths';

type Props = {
  /** What is said when the search has found nothing. */
  nothing: { icon: IconName; title: string; text: string };
  /** Why the search has not been made; null when it has found nothing. */
  problem: string | null;
  online: boolean;
  retry: () => void;
  /** Leads to the criteria. */
  change?: ButtonProps;
};

export function NoResults({ nothing, problem, online, retry, change }: Props) {
  const t = useTexts(commonTexts, clientTexts);
  if (!problem) return <EmptyState {...nothing} action={change} />;
  return (
    <EmptyState
      icon={online ? 'error' : 'cloud-off'}
      title={t(online ? 'common.something_went_wrong' : 'common.offline')}
      text={problem}
      action={{ title: t('common.retry'), icon: 'refresh', onPress: retry }}
      secondAction={change}
    />
  );
}
