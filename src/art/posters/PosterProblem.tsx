/*
 * Offers a retry when loading has ended without the backend ever being heard. Once it has been
 * heard, a later failed load doesn't bring this notice up, because heard is checked first.
 */
import { useTexts } from '@/core/texts/useTexts';
import { ErrorNotice } from '@/core/ui/ErrorNotice';

import type { PosterPage } from './posterPage.types';
import { posterTexts } from './posterTexts';

/** The backend has never said what there is. */
export function PosterProblem({ page: { desk, state } }: { page: PosterPage }) {
  const t = useTexts(posterTexts);
  if (state.heard || state.isLoading) return null;
  return (
    <ErrorNotice
      text={t('trip_summary_generator.load_failed')}
      onRetry={() => void desk.reload()}
    />
  );
}
