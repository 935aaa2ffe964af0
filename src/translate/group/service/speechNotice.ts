import { clock } from '@/platform/clock/clock';
import { hearingProblem } from '../../lines/hearingProblem';
import type { SpeechUnavailableNotice } from '../groupState.types';

/** What the traveller is told when this phone couldn't hear. */
export const speechNotice = (
  error: Error,
  language: string,
  handsFree: boolean,
): SpeechUnavailableNotice => ({
  language,
  handsFree,
  at: clock.now(),
  ...hearingProblem(error),
});
