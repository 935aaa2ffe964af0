import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';

import { screenTexts } from './screenTexts';

type Props = { reach: 'offline' | 'weak'; hasAssistant?: boolean };

/** What can be asked for while nobody is reached: more, with an assistant on the phone. */
export function OfflineNotice({ reach, hasAssistant = false }: Props) {
  const t = useTexts(screenTexts);
  return (
    <Banner
      kind={hasAssistant ? 'warning' : 'error'}
      icon={hasAssistant ? 'cloud-download' : 'offline'}
      text={t(`audio.${reach}_${hasAssistant ? 'ai' : 'keyword'}_mode`)}
      testID="voice-offline-banner"
    />
  );
}
