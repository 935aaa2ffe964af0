import { ErrorNotice } from '@/core/ui/ErrorNotice';

import type { DayPage } from '../day.types';
import { useDayProblemText } from '../DayProblemView';

/** The day is shown, but could not be looked at anew. */
export const DayProblem = ({ page }: { page: DayPage }) => (
  <ErrorNotice text={useDayProblemText(page.problem)} onRetry={page.reload} />
);
