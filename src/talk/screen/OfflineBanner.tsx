import { useAssistantModels } from '@/assistant/useAssistantModels';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';

import { screenTexts } from './screenTexts';

/** What can be asked for while nobody is reached: more, with an assistant on the phone. */
export function OfflineBanner({ reach }: { reach: 'offline' | 'weak' }) {
  const t = useTexts(screenTexts);
  const hasAssistant = useAssistantModels().activeModel !== 'none';
  return (
    <Banner
      kind={hasAssistant ? 'warning' : 'error'}
      icon={hasAssistant ? 'cloud-download' : 'offline'}
      text={t(`audio.${reach}_${hasAssistant ? 'ai' : 'keyword'}_mode`)}
      testID="voice-offline-banner"
    />
  );
}
