import { View } from 'react-native';

import { getApiUrl } from '@/core/client/env';
import { getCurrentLocale } from '@/core/texts/texts';
import { useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import type { IconName } from '@/core/ui/Icon';
import { openLink } from '@/core/ui/links';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { BookingDocument, Trip } from '@/records/trip';
import { formatDate } from '@/trips/words/formatDate';

import { bookingTexts } from './bookingTexts';

const ICONS: Record<string, IconName> = { pdf: 'documents', image: 'image' };

type Props = { page: { trip: Pick<Trip, 'booking_documents'> } };

/** The tickets and confirmations that belong to the trip. */
export function BookingDocuments({ page }: Props) {
  const t = useTexts(bookingTexts);
  const documents = page.trip.booking_documents ?? [];

  async function open({ file_url: address }: BookingDocument): Promise<void> {
    const failed = (key: 'file_not_available' | 'cannot_open') =>
      dialog.notice(t('booking_documents.error'), t(`booking_documents.${key}`));
    if (!address) return failed('file_not_available');
    const isOpen = await openLink(address.startsWith('http') ? address : getApiUrl(address));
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
    </View>
  );
}
