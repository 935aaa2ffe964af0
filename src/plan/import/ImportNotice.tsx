import { useState } from 'react';

import { useLocale } from '@/core/texts/useTexts';
import { ErrorNotice } from '@/core/ui/ErrorNotice';

import { importFailureText } from './importFailure';

/** Keeps its text while it is shown: some are drawn by lot. */
export function ImportNotice({ error }: { error: unknown }) {
  const locale = useLocale();
  const [lot] = useState(Math.random);
  return <ErrorNotice text={importFailureText(error, locale, () => lot)} />;
}
