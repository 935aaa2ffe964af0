/*
 * Shows one row that tells how things stand with the assistant on the phone, and opens the sheet
 * of assistants when pressed.
 */
import { assistantName } from '@/assistant/assistantModels';
import { assistantSheetTexts } from '@/assistant/sheet/assistantSheetTexts';
import { showAssistants } from '@/assistant/sheet/openAssistants';
import { useAssistantModels } from '@/assistant/useAssistantModels';
import { useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';

/** Who translates on this phone, or the way to get somebody. */
export function AssistantEntry() {
  const t = useTexts(assistantSheetTexts);
  const { activeModel, dessaState, nuviState, downloadProgress } = useAssistantModels();
  const isComing = nuviState === 'downloading' || dessaState === 'downloading';
  // The order matters: a running download is told first, even while another model is active. A
  // progress of 0.426 reads as 43 percent.
  const text = isComing
    ? t('assistant.downloading_percent', { percent: Math.round(100 * downloadProgress) })
    : activeModel === 'none'
      ? t('assistant.subtitle_choose')
      : t('assistant.subtitle_active', { name: assistantName(activeModel) });
  return (
    <Row icon="sparkles" title={t('assistant.row')} text={text} opens onPress={showAssistants} />
  );
}
