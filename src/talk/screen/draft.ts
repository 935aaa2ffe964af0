import type { StateStore } from '@/core/tools/createStateStore';
import { languageLabel } from '@/core/languages/languageCatalog';
import { speechTexts } from '@/hearing/turns/speechTexts';
import { appendDictation } from '@/hearing/words/joinText';

import type { AudioCommandState, TurnListener } from '../turn/audioCommand.types';
import type { CommandTurns } from '../turn/commandTurns';
import type { ConversationState } from './conversation.types';

const isAtRest = (state: AudioCommandState) => state === 'idle' || state === 'error';

/** What the traveller writes and says, until it is a turn. */
export function createDraft(store: StateStore<ConversationState>, turns: CommandTurns) {
  const set = store.setState;
  const { actions } = turns;
  let words = '';
  /** Before the traveller began to speak. */
  let written = '';
  let spokenLanguage: string | undefined;

  function send(text: string): void {
    const language = spokenLanguage;
    spokenLanguage = undefined;
    words = text;
    set({ text, error: null, hint: null });
    void actions.submitText(text, language ? { language } : undefined);
  }

  function submit(text: string): void {
    // Two quick taps are one request.
    if (isAtRest(turns.getState())) send(text);
  }

  /** What was written and what was said are one text. */
  async function endDictation(): Promise<string> {
    const before = written;
    const { text: said, language } = await actions.stopToText();
    spokenLanguage = language;
    const text = appendDictation(before, said);
    set({ text });
    return text;
  }

  return {
    /** The turn under way, as said. What comes while there is none belongs to no turn. */
    words: () => words,
    /** For what is carried out without being sent. */
    begin: (text: string) => void (words = text),

    submit,
    clear(): void {
      spokenLanguage = undefined;
      set({ text: '' });
    },
    runExample(text: string): void {
      spokenLanguage = undefined;
      submit(text);
    },

    /** Begins to listen, or ends what is going on. */
    async pressMic(): Promise<void> {
      set({ hint: null });
      const state = turns.getState();
      if (turns.store.state.isSpeakingAnswer) await actions.stopSpeaking();
      else if (isAtRest(state)) {
        words = '';
        await actions.start();
      } else if (state === 'listening') {
        if (written) send(await endDictation());
        else await actions.stop();
      }
    },
    stopToEdit: async (): Promise<void> => void (await endDictation()),
    /** What was said until then stays, to be sent later; what hasn't begun to listen never will. */
    async stopListening(): Promise<void> {
      if (turns.getState() === 'listening') await endDictation();
      else await actions.stopToText();
    },
    cancelRecording(): void {
      const text = written;
      actions.cancel();
      words = '';
      set({ text });
    },

    listener: {
      onStateChange(state) {
        if (isAtRest(state)) written = '';
        if (state !== 'listening') return;
        written = store.getState().text.trim();
        set({ error: null });
      },
      onPartialTranscript(heard) {
        if (!heard) return;
        words = heard;
        set({ text: appendDictation(written, heard), error: null, hint: null });
      },
      onLanguageCorrected({ code }) {
        const language = languageLabel(code);
        set({ hint: speechTexts.t('speechOffline.heard_language', { language }) });
      },
    } satisfies TurnListener,
  };
}
