import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Row } from '@/core/ui/Row';

import { assistantName } from '../assistantModels';
import { useAssistantModels } from '../useAssistantModels';
import { AssistantSheet } from './AssistantSheet';
import { assistantSheetTexts } from './assistantSheetTexts';

/** Which assistant answers without a network, and the way to its sheet. */
export function AssistantRow() {
  const t = useTexts(assistantSheetTexts);
  const [open, setOpen] = useState(false);
  const { activeModel } = useAssistantModels();
  const name = activeModel === 'none' ? undefined : assistantName(activeModel);
  return (
    <>
      <Row
        icon="sparkles"
        title={t('assistant.row')}
        value={name}
        opens
        onPress={() => setOpen(true)}
      />
      <BottomSheet
        visible={open}
        title={t(name ? 'assistant.title_manage' : 'assistant.title_get')}
        onClose={() => setOpen(false)}
      >
        <AssistantSheet />
      </BottomSheet>
    </>
  );
}
