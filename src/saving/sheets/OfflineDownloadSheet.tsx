/*
 * Puts the offer to save a trip into a bottom sheet, together with a notice about stays that have
 * no place on the map. The stays are looked up while the sheet is open, and that one list feeds
 * both the notice and the label of the second download button. Choosing to pin a stay closes this
 * sheet and leads to the day where it can be located.
 */
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { pushOnce } from '@/core/ui/pushOnce';
import { openPlaceSheet } from '@/trips/edits/placeSheet';
import { buildDayNavigationUrl } from '@/trips/facts/dayNavigation';

import { namedTrip } from '../namedTrip';
import { OfflineDownloadCard } from '../offer/OfflineDownloadCard';
import { saveTexts } from '../saveTexts';
import type { OfflineSheetProps } from './offlineSheet.types';
import type { UnpinnedStay } from './unpinnedNights';
import { UnpinnedStaysCheck } from './UnpinnedStaysCheck';
import { useUnpinnedStays } from './useUnpinnedStays';

type Props = Pick<OfflineSheetProps, 'trip' | 'open' | 'onClose'> &
  Partial<Pick<OfflineSheetProps, 'onDownload'>>;

/** Offers to save a trip, and shows how that goes. */
export function OfflineDownloadSheet({ trip, open, onClose, onDownload }: Props) {
  const t = useTexts(saveTexts);
  const stays = useUnpinnedStays(trip, open);

  // The place sheet is told which stop to locate before the screen of its day is pushed; both go
  // by the first day of the stay.
  const pin = ({ dayId, stopKey }: UnpinnedStay) => {
    onClose();
    openPlaceSheet(dayId, { kind: 'locate', stopKey });
    pushOnce(buildDayNavigationUrl(trip, dayId));
  };

  // One stay gives the singular label, two or more the other one; with none the label is
  // undefined.
  return (
    <BottomSheet
      visible={open}
      onClose={onClose}
      title={t('offlineDownload.sheet_title', { name: namedTrip(trip.name) })}
    >
      <OfflineDownloadCard
        variant="sheet"
        trip={trip}
        onDownload={onDownload}
        notice={<UnpinnedStaysCheck stays={stays} onPin={pin} />}
        secondaryDownloadLabel={
          stays.length
            ? t(
                stays.length === 1
                  ? 'offlineDownload.download_without_one'
                  : 'offlineDownload.download_without',
              )
            : undefined
        }
      />
    </BottomSheet>
  );
}
