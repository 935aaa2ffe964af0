import { getCurrentLocale } from '@/core/texts/texts';
import { inSlices } from '@/core/tools/inSlices';
import { readAhead } from '@/sentences/languages';

/** Gets ready for the first request while nobody waits for it. */
export const readPhrases = () => inSlices(readAhead(getCurrentLocale()));
