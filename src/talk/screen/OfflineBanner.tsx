/*
 * Finds out whether an assistant model is active, so that OfflineNotice itself needn't load the
 * models.
 */
import { useAssistantModels } from '@/assistant/useAssistantModels';

import { OfflineNotice } from './OfflineNotice';

export function OfflineBanner({ reach }: { reach: 'offline' | 'weak' }) {
  const hasAssistant = useAssistantModels().activeModel !== 'none';
  return <OfflineNotice reach={reach} hasAssistant={hasAssistant} />;
}
