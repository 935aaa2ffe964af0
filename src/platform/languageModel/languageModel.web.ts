import { browserPhone } from '../browser/browserPhone';
import { clock } from '../clock/clock';
import { files } from '../files/files';
import type { LanguageModelEngine } from './languageModel.types';
import { standInAnswer } from './languageModelStandIn';

/** Milliseconds that a word takes. */
const WORD = 30;

/** A page has no memory for gigabytes, so a stand-in speaks as soon as a model lies there. */
export const languageModel: LanguageModelEngine = {
  async load(path) {
    if (!(await files.info(path)).exists) throw new Error('There is no model to load');
    let isStopped = false;
    return {
      async complete({ prompt, schema, maxTokens, onToken }) {
        isStopped = false;
        const told = schema ? undefined : browserPhone.nextAnswer();
        if (typeof told === 'object') throw new Error(told.error);
        const words = (told ?? standInAnswer(prompt, schema)).match(/\s*\S+/g) ?? [];
        let text = '';
        for (const word of schema ? words : words.slice(0, maxTokens)) {
          await clock.wait(WORD);
          if (isStopped) break;
          text += word;
          onToken?.(word);
        }
        return text;
      },
      stop: async () => void (isStopped = true),
      release: async () => void (isStopped = true),
    };
  },
};
