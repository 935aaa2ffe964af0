import { dialog } from '@/core/ui/dialog';
import type { DestinationDetails } from '@/records/destination';
import type { TripStop } from '@/records/trip';
import { hasGuideContent } from '@/speaking/spokenText';

import { guideTexts } from './guideTexts';

/**
 * The texts of a place, or at least what its trip says of it. Where there are none, the traveller
 * hears so.
 */
export function textsToTell(
  stop: TripStop,
  details: DestinationDetails | null | undefined,
): DestinationDetails | null {
  const own = { ways_explore: stop.description || stop.editorial_summary };
  const found = [details, own].find(hasGuideContent);
  if (found) return found;
  const { t } = guideTexts;
  dialog.notice(t('audio_guide.nothing_title'), t('audio_guide.nothing_message'));
  return null;
}
