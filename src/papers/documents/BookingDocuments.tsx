import { useState } from 'react';
import { View } from 'react-native';

import { getCurrentLocale } from '@/core/texts/texts';
import { useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import type { IconName } from '@/core/ui/Icon';
import { openLink } from '@/core/ui/links';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { network } from '@/platform/network/network';
import type { BookingDocument, Trip } from '@/records/trip';
import type { TripDocument } from '@/records/tripDocument';
import { formatDate } from '@/trips/words/formatDate';

import { bookingPaper, fileAddress } from './bookingPaper';
import { bookingTexts } from './bookingTexts';
import { TripDocumentViewer } from './TripDocumentViewer';

const ICONS: Record<string, IconName> = { pdf: 'documents', image: 'image' };

type Props = { page: { trip: Pick<Trip, 'id' | 'user_id' | 'booking_documents'> } };

/** The tickets and confirmations that belong to the trip. */
export function BookingDocuments({ page }: Props) {
  const t = useTexts(bookingTexts);
  const { id: tripId, user_id: userId, booking_documents } = page.trip;
  const documents = booking_documents ?? [];
  const [shown, setShown] = useState<TripDocument | null>(null);

  async function open(document: BookingDocument): Promise<void> {
    // The phone's browser has no copy.
    if (!network.state().online) return setShown(bookingPaper(document));
    const address = fileAddress(document);
    const failed = (key: 'file_not_available' | 'cannot_open') =>
      dialog.notice(t('booking_documents.error'), t(`booking_documents.${key}`));
    if (!address) return failed('file_not_available');
    const isOpen = await openLink(address);
    if (!isOpen) failed('cannot_open');
  }

  return (
    <View style={{ gap: space.m }}>
      <Text heading size="title" weight="bold">
        {`${t('booking_documents.title')} (${documents.length})`}
      </Text>
      <RowGroup>
        {documents.map((document) => {
          const isMail = document.source_type === 'email';
          const from = t(isMail ? 'booking_documents.from_email' : 'booking_documents.uploaded');
          const date = document.created_at && new Date(document.created_at);
          return (
            <Row
              key={document.id}
              icon={ICONS[document.file_type] ?? 'document'}
              title={document.filename}
              text={[from, date && formatDate(date, { year: 'numeric' }, getCurrentLocale)]
                .filter(Boolean)
                .join(' · ')}
              opens
              onPress={() => void open(document)}
            />
          );
        })}
      </RowGroup>
      <TripDocumentViewer
        userId={userId ?? 0}
        tripId={tripId}
        document={shown}
        onClose={() => setShown(null)}
      />
    </View>
  );
}
