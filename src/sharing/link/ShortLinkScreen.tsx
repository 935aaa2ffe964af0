import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';

import { useLoaded } from '@/core/client/useLoaded';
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
  const find = () => resolveShortLink(code, avatar);
  const { data: path, problem, retry } = useLoaded(find, [code, avatar]);
  const target = path && hasScreen(path) ? path : null;
  // Another link may have opened a screen over this one.
  const isInFront = useIsFocused();
  useEffect(() => {
    if (target && isInFront) router.replace(target);
  }, [target, isInFront]);

  const isOpening = path === undefined || target;
  if (isOpening && !problem) return <LoadingOverlay message={t('link.loading')} />;
  const goHome = { title: t('common.back'), onPress: () => router.replace('/') };
  return (
    <Screen back>
      {problem ? (
        <EmptyState
          icon="offline"
          title={t('common.offline')}
          text={problem}
          action={{ title: t('common.retry'), icon: 'refresh', onPress: retry }}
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
