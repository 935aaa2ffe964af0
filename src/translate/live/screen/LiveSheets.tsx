import { useState } from 'react';

import { useAfterSheet } from '@/core/ui/useAfterSheet';
import { VoiceDownloadSheet } from '@/languages/VoiceDownloadSheet';
import type { Speaker } from '@/translate/kept/liveSession.types';

import type { LiveTranslationState } from '../liveState';
import { liveTranslationService as live } from '../liveTranslationService';
import { LanguageChoice } from './LanguageChoice';
import { languageOf, SIDES } from './sides';
import { TypedTextComposer } from './TypedTextComposer';

/** What one side does over the conversation: choose a language, write, get its voice. */
export type LiveSheet = { kind: 'language' | 'typing' | 'voice'; side: Speaker };

type Props = {
  sheet: LiveSheet | null;
  show: (sheet: LiveSheet | null) => void;
  state: LiveTranslationState;
  online: boolean;
  /** What somebody came to say. */
  draft?: Partial<Record<Speaker, string>>;
  /** Something else is being said: what is written can wait. */
  busy: boolean;
};

export function LiveSheets({ sheet, show, state, online, draft, busy }: Props) {
  const afterSheet = useAfterSheet();
  const close = () => show(null);
  /** A touch beside the sheet closes it: what was written is there again with the next opening. */
  const [drafts, setDrafts] = useState({ user: '', other: '', ...draft });
  return SIDES.map((side) => {
    const isOpen = (kind: LiveSheet['kind']) => sheet?.kind === kind && sheet.side === side;
    const language = languageOf(side, state);
    return [
      <LanguageChoice
        key={`${side} language`}
        side={side}
        state={state}
        online={online}
        visible={isOpen('language')}
        onClose={close}
      />,
      <TypedTextComposer
        key={`${side} typing`}
        side={side}
        language={language}
        visible={isOpen('typing')}
        busy={busy}
        text={drafts[side]}
        onChange={(text) => setDrafts((all) => ({ ...all, [side]: text }))}
        onSend={(text) => {
          live.ensureSession();
          void live.submitTypedText(text, side);
        }}
        onClose={close}
      />,
      <VoiceDownloadSheet
        key={`${side} voice`}
        language={isOpen('voice') ? language : null}
        onClose={close}
        onTypeInstead={() => {
          close();
          afterSheet(() => show({ kind: 'typing', side }));
        }}
      />,
    ];
  });
}
