import type { StateStore } from '@/core/tools/createStateStore';
import { dictationTexts } from '@/hearing/dictation/dictationTexts';
import { languageLabel } from '@/hearing/languages/languageCatalog';
import { appendDictation } from '@/hearing/words/joinText';

import type { AudioCommandActions, AudioCommandView } from '../turn/audioCommand.types';
import type { ConversationState } from './conversation.types';

const isAtRest = ({ state }: AudioCommandView) => state === 'idle' || state === 'error';

/** What the traveller writes and says, until it is a turn. */
export function createDraft(
  store: StateStore<ConversationState>,
  audio: () => AudioCommandActions,
) {
  const set = store.setState;
  let view: AudioCommandView | undefined;
  let words = '';
  /** Before the traveller began to speak. */
  let written = '';
  let spokenLanguage: string | undefined;

  function send(text: string): void {
    const language = spokenLanguage;
    spokenLanguage = undefined;
    words = text;
    set({ text, error: null, hint: null });
    void audio().submitText(text, language ? { language } : undefined);
  }

  function submit(text: string): void {
    // Two quick taps are one request.
    if (!view || isAtRest(view)) send(text);
  }

  /** What was written and what was said are one text. */
  async function endDictation(): Promise<string> {
    const before = written;
    const { text: said, language } = await audio().stopToText();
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
      if (view?.isSpeakingAnswer) audio().stopSpeaking();
      else if (view?.state !== 'listening') {
        if (view && !isAtRest(view)) return;
        words = '';
        await audio().start();
      } else if (written) send(await endDictation());
      else await audio().stop();
    },
    stopToEdit: async (): Promise<void> => void (await endDictation()),
    cancelRecording(): void {
      const text = written;
      audio().cancel();
      words = '';
      set({ text });
    },

    /** One look may bring several changes: their order counts. */
    follow(next: AudioCommandView): void {
      const was = view ?? next;
      view = next;
      const { state, partialText, languageCorrection: heard } = next;
      if (state === 'listening' && was.state !== state) {
        written = store.getState().text.trim();
        set({ error: null });
      }
      if (partialText && partialText !== was.partialText) {
        words = partialText;
        set({ text: appendDictation(written, partialText), error: null, hint: null });
      }
      if (isAtRest(next)) written = '';
      if (heard && heard !== was.languageCorrection) {
        const language = languageLabel(heard.code);
        set({ hint: dictationTexts.t('speechOffline.heard_language', { language }) });
      }
    },
  };
}
