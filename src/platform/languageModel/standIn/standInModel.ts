import { clock } from '../../clock/clock';
import type { LoadedLanguageModel } from '../languageModel.types';
import { standInAnswer } from './standInAnswer';

/** Words, or two signs where a script has no blanks. */
const TOKENS = /\s*(?:[\u3040-\u9fff]{1,2}|[^\s\u3040-\u9fff]+)/g;

interface Manner {
  /** Milliseconds that a word takes. */
  pace?: () => number;
  /** What it is told to say in place of its own words. What it has to sort or to fill in is its own. */
  told?: () => string | undefined;
  fails?: () => boolean;
}

/** A model for the browser and for tests: it answers in the form that is asked for, word by word. */
export function standInModel({
  pace = () => 0,
  told = () => undefined,
  fails = () => false,
}: Manner = {}): LoadedLanguageModel {
  let isStopped = false;
  const stop = async () => void (isStopped = true);
  return {
    async complete({ prompt, schema, maxTokens, onToken }) {
      isStopped = false;
      if (fails()) throw new Error('The model has failed');
      const answer = (schema ? undefined : told()) ?? standInAnswer(prompt, schema);
      const words = answer.match(TOKENS) ?? [];
      let text = '';
      for (const word of schema ? words : words.slice(0, maxTokens)) {
        await clock.wait(pace());
        if (isStopped) break;
        text += word;
        onToken?.(word);
      }
      return text;
    },
    stop,
    release: stop,
  };
}
