import type { Understood } from '../message';
import { question } from './questions';

/** What is still to be asked about a message, if anything is. */
export const stillOpen = ({ found, text, name, plan, words }: Understood): string[] =>
  'ask' in found ? [question(found.ask, found, { message: text, name, plan, words })] : [];
