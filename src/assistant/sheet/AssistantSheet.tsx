import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';

import { useAssistantModels } from '../useAssistantModels';
import { Assistants } from './Assistants';
import { assistantSheetTexts } from './assistantSheetTexts';

type Props = { visible: boolean; onClose: () => void };

/** Where a traveller gets the assistant that works without a network, and takes it away again. */
export function AssistantSheet({ visible, onClose }: Props) {
  const t = useTexts(assistantSheetTexts);
  const hasOne = useAssistantModels().activeModel !== 'none';
  return (
    <BottomSheet
      visible={visible}
      title={t(hasOne ? 'assistant.title_manage' : 'assistant.title_get')}
      onClose={onClose}
    >
      <Assistants />
    </BottomSheet>
  );
}
