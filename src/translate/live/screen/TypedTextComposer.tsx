/*
 * Shows a bottom sheet, titled in the reader's own language, where one side writes instead of
 * speaking. The draft lives with the caller: it comes in as text, and changes go back through
 * onChange.
 */
import { BottomSheet } from '@/core/ui/BottomSheet';
import type { Speaker } from '@/translate/kept/liveSession.types';
import { MessageField } from '@/core/ui/MessageField';

import { languageTag, useSideTexts } from './sides';

type Props = {
  side: Speaker;
  language: string;
  visible: boolean;
  /** Something else is being said: what is written can wait. */
  busy: boolean;
  text: string;
  onChange: (text: string) => void;
  onSend: (text: string) => void;
  onClose: () => void;
};

/** For who can't or won't speak. */
export function TypedTextComposer({ visible, ...field }: Props) {
  return (
    <BottomSheet visible={visible} title={languageTag(field.language)} onClose={field.onClose}>
      <Field {...field} />
    </BottomSheet>
  );
}

function Field({ side, language, busy, text, ...actions }: Omit<Props, 'visible'>) {
  const { onChange, onSend, onClose } = actions;
  const { t } = useSideTexts(side, language);
  return (
    <MessageField
      autoFocus
      label={t('live_translate.type_message')}
      sendLabel={t('audio.send_command')}
      value={text}
      onChangeText={onChange}
      disabled={busy}
      onSend={(words) => {
        onClose();
        // Emptying the draft before sending loses nothing, since the field hands over the finished
        // text as words. The sheet is told to close first, so nobody waits in it for the
        // translation.
        onChange('');
        onSend(words);
      }}
    />
  );
}
