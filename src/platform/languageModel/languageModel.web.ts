import { browserPhone } from '../browser/browserPhone';
import { files } from '../files/files';
import type { LanguageModelEngine } from './languageModel.types';
import { scriptedAnswers } from './scriptedAnswers';

/** Milliseconds that a word takes. */
const PACE = { well: 30, slow: 600, failing: 0 };

function told(): string | undefined {
  const answer = scriptedAnswers.shift();
  if (typeof answer === 'object') throw new Error(answer.error);
  return answer;
}

/** A page has no memory for gigabytes, so a stand-in speaks as soon as a model lies there. */
export const languageModel: LanguageModelEngine = {
  async load(path) {
    if (!(await files.info(path)).exists) throw new Error('There is no model to load');
    const { standInModel } = await import('./standIn/standInModel');
    return standInModel({
      pace: () => PACE[browserPhone.assistantWorks()],
      fails: () => browserPhone.assistantWorks() === 'failing',
      told,
    });
  },
};
