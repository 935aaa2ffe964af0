/*
 * Shows a settings row with the name of the active assistant, which opens the assistants' sheet
 * when pressed.
 */
import { useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';

import { assistantName } from '../assistantModels';
import { useAssistantModels } from '../useAssistantModels';
import { assistantSheetTexts } from './assistantSheetTexts';
import { showAssistants } from './openAssistants';

/** Which assistant answers without a network, and the way to its sheet. */
export function AssistantRow() {
  const t = useTexts(assistantSheetTexts);
  const { activeModel } = useAssistantModels();
  // The store says 'none' rather than leaving it out, so that is turned into a row without a
  // value.
  const name = activeModel === 'none' ? undefined : assistantName(activeModel);
  return (
    <Row icon="sparkles" title={t('assistant.row')} value={name} opens onPress={showAssistants} />
  );
}
