import { modelManager } from '@/assistant/modelManager';
import { showAssistants } from '@/assistant/sheet/openAssistants';
import { useAssistantModels } from '@/assistant/useAssistantModels';
import { useTexts } from '@/core/texts/useTexts';
import { CollapsibleSection } from '@/core/ui/CollapsibleSection';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';

import { AssistantEntry } from './AssistantEntry';
import { welcomeTexts } from './welcomeTexts';

const WAYS = [
  { path: '/live-translate', icon: 'mic', id: 'live' },
  { path: '/picture-translate', icon: 'camera', id: 'picture' },
  { path: '/group-translate', icon: 'users', id: 'group' },
] as const;

/**
 * Without an assistant on the phone nothing is translated: it comes first. Only in a group one can read
 * and write without it, and a phone that is offline gets none.
 */
async function open(path: string): Promise<void> {
  await modelManager.initialize();
  const isNeeded = path !== '/group-translate' && modelManager.getState().activeModel === 'none';
  if (isNeeded) showAssistants();
  else pushOnce(path);
}

type Props = { expanded: boolean; onToggle: () => void; disabled?: boolean };

/** The ways to talk to people in their own language. */
export function TranslateSection(props: Props) {
  const t = useTexts(welcomeTexts);
  const { activeModel } = useAssistantModels();
  const hint = activeModel === 'none' ? `\n${t('audio.translation_needs_assistant')}` : '';
  return (
    <CollapsibleSection
      icon="translate"
      title={t('audio.button_translate')}
      subtitle={t('audio.translate_section_subtitle')}
      {...props}
    >
      <AssistantEntry />
      {WAYS.map(({ path, icon, id }) => (
        <Row
          key={path}
          icon={icon}
          title={t(`audio.${id}_translate_option`)}
          text={t(`audio.${id}_translate_desc`) + (id === 'group' ? '' : hint)}
          opens
          onPress={() => void open(path)}
        />
      ))}
    </CollapsibleSection>
  );
}
