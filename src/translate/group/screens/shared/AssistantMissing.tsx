import { showAssistants } from '@/assistant/sheet/openAssistants';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

/** Nothing is translated on a phone without an assistant. Leads to where one gets it. */
export const AssistantMissing = ({ text }: { text: string }) => (
  <RowGroup>
    <Row opens icon="download" title={text} onPress={showAssistants} />
  </RowGroup>
);
