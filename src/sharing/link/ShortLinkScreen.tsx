import { useEffect, useState } from 'react';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { hasScreen } from '@/core/ui/hasScreen';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { router } from '@/core/ui/router';
import { Screen } from '@/core/ui/Screen';

import { linkTexts } from './linkTexts';
import { resolveShortLink } from './resolveShortLink';

interface Props {
  code: string;
  /** Of a film: the style of who rides along. */
  avatar?: string;
}

/** Makes way for the screen that a short link stands for. */
export function ShortLinkScreen({ code, avatar }: Props) {
  const t = useTexts(linkTexts, commonTexts);
  const [attempt, setAttempt] = useState(0);
  const [problem, setProblem] = useState<{ error?: unknown } | null>(null);
  useEffect(() => {
    let isHere = true;
    resolveShortLink(code, avatar).then(
      (path) => {
        if (!isHere) return;
        if (path && hasScreen(path)) router.replace(path);
        else setProblem({});
      },
      (error: unknown) => isHere && setProblem({ error }),
    );
    return () => {
      isHere = false;
    };
  }, [code, avatar, attempt]);

  if (!problem) return <LoadingOverlay message={t('link.loading')} />;
  const goHome = { title: t('common.back'), onPress: () => router.replace('/') };
  return (
    <Screen back>
      {problem.error ? (
        <EmptyState
          icon="offline"
          title={t('common.offline')}
          text={getNetworkErrorMessage(problem.error)}
          action={{
            title: t('common.retry'),
            icon: 'refresh',
            onPress: () => {
              setProblem(null);
              setAttempt((count) => count + 1);
            },
          }}
          secondAction={goHome}
        />
      ) : (
        <EmptyState
          icon="link"
          title={t('link.not_found')}
          text={t('link.not_found_text')}
          action={goHome}
        />
      )}
    </Screen>
  );
}
