import { useAssistantModels } from '@/assistant/useAssistantModels';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { LanguagePicker } from '@/languages/picker/LanguagePicker';
import { spokenLanguageNote } from '@/languages/picker/spokenLanguageNote';
import { useLanguageOfflineSupport } from '@/languages/picker/useLanguageOfflineSupport';

type Props = {
  visible: boolean;
  title: string;
  language: string;
  onSelect: (code: string) => void;
  onClose: () => void;
};

/** In which this phone speaks and reads. What that needs can be fetched as long as there is internet. */
export function GroupLanguagePicker({ visible, language, ...picker }: Props) {
  const { activeModel } = useAssistantModels();
  const { online } = useNetworkState();
  const { save } = useLanguageOfflineSupport({
    active: visible,
    language,
    online,
    assistant: activeModel === 'none' ? null : activeModel,
  });
  return (
    <LanguagePicker
      visible={visible}
      selected={language}
      noteFor={spokenLanguageNote}
      save={save}
      {...picker}
    />
  );
}
