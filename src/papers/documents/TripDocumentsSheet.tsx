/*
 * Shows the documents a traveller keeps for a trip in a full-screen sheet: a scrolling list, with
 * notes and the upload control below it. useTripDocuments holds the papers, their state and the
 * actions on them, and that one folder object is handed to the list and the upload, so both work
 * on the same data. Papers of bookings are loaded separately and listed beneath. Pressing a
 * document puts it into local state, which opens the viewer over the sheet.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useLoaded } from '@/core/client/useLoaded';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { commonTexts } from '@/core/texts/commonTexts';
import { space } from '@/core/ui/scale';
import { SkeletonList } from '@/core/ui/Skeleton';
import type { TripDocument } from '@/records/tripDocument';

import { BookingDocuments } from './BookingDocuments';
import type { DocumentsOf } from './documentsApi';
import { DocumentList } from './DocumentList';
import { documentTexts } from './documentTexts';
import { DocumentUpload } from './DocumentUpload';
import { documentDoorTexts } from './doorTexts';
import { fetchBookingDocuments } from './fetchBookingDocuments';
import { PrivateNote } from './PrivateNote';
import { TripDocumentViewer } from './TripDocumentViewer';
import { useTripDocuments } from './useTripDocuments';

type Props = { of: DocumentsOf; visible: boolean; onClose: () => void };

/** The traveller's private folder of a trip. */
export function TripDocumentsSheet({ of, visible, onClose }: Props) {
  const t = useTexts(documentDoorTexts);
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={t('trip_documents.title')}
      variant="fullscreen"
      // What adds a document stays in sight below a long list.
      scroll={false}
      padded={false}
    >
      <Folder key={of.tripId} of={of} />
    </BottomSheet>
  );
}

/**
 * Keyed by the trip's id in the sheet above, so for another trip the open document and the state
 * of the hooks start anew.
 */
function Folder({ of }: { of: DocumentsOf }) {
  const t = useTexts(documentTexts, commonTexts);
  const folder = useTripDocuments(of);
  const [shown, setShown] = useState<TripDocument | null>(null);
  const { documents, state, isReadOnly, problem, cost } = folder;
  // A failure here leaves out the bookings' section at most; the error also ends the waiting
  // below, so the traveller's own papers can still appear.
  const { data: booked, error } = useLoaded(fetchBookingDocuments, of);
  // Nobody reads that there are none while those of the bookings are on their way.
  const isLoading = state === 'loading' || (state === 'listed' && !booked && !error);
  // With no documents the middle part shows one of four things: placeholder rows while loading, a
  // banner after a failure, nothing when a booking has papers, and otherwise DocumentList, which
  // then says that there are none. Zero documents and one booking paper, once loaded, show only
  // BookingDocuments. Documents already at hand stay listed even while loading or after a failure.
  return (
    <>
      <PrivateNote text={t('trip_documents.private_note')} />
      <ScrollView
        style={styles.scroll}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
      >
        {isReadOnly && (
          <Banner
            kind="warning"
            icon="cloud-off"
            title={state === 'copies' ? t('trip_documents.offline_copies') : undefined}
            text={t('trip_documents.offline_readonly')}
          >
            {folder.canReload && <Retry onPress={folder.reload} />}
          </Banner>
        )}
        {isLoading && !documents.length ? (
          <SkeletonList rows={3} picture={false} />
        ) : state === 'failed' && !documents.length ? (
          <Banner
            kind={folder.canReload ? 'error' : 'info'}
            text={t(`trip_documents.${folder.canReload ? 'load_failed' : 'none_on_device'}`)}
          >
            {folder.canReload && <Retry onPress={folder.reload} />}
          </Banner>
        ) : !documents.length && booked?.length ? null : (
          <DocumentList
            folder={folder}
            onOpen={(document) => {
              // An error from an earlier action would otherwise still stand in the sheet when the
              // viewer closes.
              folder.forgetProblem();
              setShown(document);
            }}
          />
        )}
        {!!booked?.length && (
          <BookingDocuments
            page={{ trip: { id: of.tripId, user_id: of.userId, booking_documents: booked } }}
          />
        )}
      </ScrollView>
      {(!!problem || !!cost) && (
        <View style={styles.notes}>
          {!!problem && <Banner kind="error" text={problem} />}
          {cost && <Banner kind="success" text={t(`trip_documents.receipt_cost_${cost}`)} />}
        </View>
      )}
      <DocumentUpload folder={folder} />
      <TripDocumentViewer
        {...of}
        document={shown}
        onClose={() => setShown(null)}
        onLocalCopyReady={(id) => folder.addKept([id])}
      />
    </>
  );
}

/**
 * Both banners show it only where folder.canReload is true.
 */
function Retry({ onPress }: { onPress: () => void }) {
  const t = useTexts(commonTexts);
  return (
    <Button kind="secondary" small icon="refresh" title={t('common.retry')} onPress={onPress} />
  );
}

const styles = StyleSheet.create({
  scroll: { flexShrink: 1 },
  notes: { gap: space.s, paddingHorizontal: space.xl, paddingTop: space.s },
  content: { gap: space.m, paddingHorizontal: space.xl, paddingVertical: space.s },
});
