import type { TextParameters } from '@/core/texts/texts';

import type { importTexts } from '../importTexts';
import type { fileTexts } from './fileTexts';

/** What the phone itself finds wrong. `importFailureText` says it. */
export class ImportProblem extends Error {
  override name = 'ImportProblem';
  constructor(
    readonly text: keyof typeof fileTexts.rows | keyof typeof importTexts.rows,
    readonly parameters: TextParameters = {},
  ) {
    super(text);
  }
}
