import { commonTexts } from '../texts/commonTexts';
import { useTexts } from '../texts/useTexts';

import { Banner } from './Banner';
import { Button } from './Button';

type Props = {
  text: string;
  onRetry?: () => void;
  retryLabel?: string;
  busy?: boolean;
};

/** What went wrong, and the way on. */
export function ErrorNotice({ text, onRetry, retryLabel, busy }: Props) {
  const t = useTexts(commonTexts);
  return (
    <Banner kind="error" text={text}>
      {onRetry && (
        <Button
          kind="secondary"
          small
          icon="refresh"
          title={retryLabel ?? t('common.retry')}
          busy={busy}
          onPress={onRetry}
        />
      )}
    </Banner>
  );
}
