import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { CollapsibleSection } from '@/core/ui/CollapsibleSection';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useOpening } from '@/core/ui/useOpening';
import type { TripCardPage } from '@/trips/cardPage.types';

import { AddTrackings } from './AddTrackings';
import { LateTripTrackingsSheet } from './LateTripTrackingsSheet';
import { MatchNotice } from './MatchNotice';
import { SetupForm } from './SetupForm';
import { SetupGaps } from './SetupGaps';
import { setupTexts } from './setupTexts';
import { summaryWords } from './summaryWords';
import { TrackingLimitBanner } from './TrackingLimitBanner';
import { tripTrackingTexts } from './tripTrackingTexts';
import { type TripTrackingsView, useTripTrackings } from './useTripTrackings';
import { TrackingEntries } from './TrackingEntries';

type Props = { page: TripCardPage };

/** A guest who signs in on this page takes the trip along: from then on the account asks for it. */
export const TripTrackingsPanel = ({ page }: Props) => (
  <TripTrackings key={page.trip.user_id} page={page} />
);

/** What the flights and stays of a trip cost, and all that it takes to have them tracked. */
function TripTrackings({ page }: Props) {
  const t = useTexts(tripTrackingTexts, setupTexts);
  const trackings = useTripTrackings(page);
  const { phase, list, problem } = trackings;
  const { trip, offline } = page;
  const panel = useRef<View>(null);
  function openForm(): void {
    trackings.ask();
    // It is longer than the row that it takes the place of.
    page.reveal(panel.current);
  }
  return (
    <View ref={panel} style={styles.panel}>
      {phase === 'setting_up' && (
        <RowGroup>
          <Row
            icon="bell"
            title={t('trip_trackings.panel_title')}
            text={t('trip_trackings.setting_up')}
            busy
          />
        </RowGroup>
      )}
      {phase === 'needs_input' && !offline && !trackings.isFormOpen && (
        <RowGroup>
          <Row
            icon="bell"
            title={t('trip_trackings.panel_title')}
            text={t('trip_trackings.search_offers')}
            opens
            onPress={openForm}
          />
        </RowGroup>
      )}
      {phase === 'needs_input' && !offline && trackings.isFormOpen && (
        <SetupForm
          trip={trip}
          origin={trackings.origin}
          busy={trackings.isStarting}
          problem={problem}
          onStart={(from) => void trackings.start(from)}
        />
      )}
      {list.length > 0 ? (
        <TrackingsCard page={page} trackings={trackings} />
      ) : (
        phase === 'ready' && !offline && <NoTrackings page={page} trackings={trackings} />
      )}
      <MatchNotice
        match={trackings.match.state}
        isWanted={trackings.isBehind}
        onMatch={() => void trackings.match.run()}
      />
      {trackings.isLimited && <TrackingLimitBanner />}
    </View>
  );
}

type CardProps = Props & { trackings: TripTrackingsView };

function NoTrackings({ page: { trip }, trackings: { summary, ask } }: CardProps) {
  const t = useTexts(tripTrackingTexts);
  const hasDates = !!trip.from_date;
  return (
    <Card style={styles.card}>
      <Text heading weight="medium">
        {t('trip_trackings.panel_title')}
      </Text>
      <Text size="small" color="textSecondary">
        {t(hasDates ? 'trip_trackings.empty_hint' : 'trip_trackings.no_dates_hint')}
      </Text>
      {hasDates && <SetupGaps summary={summary} onAddOrigin={ask} />}
      {hasDates ? (
        <AddTrackings trip={trip} />
      ) : (
        <Button
          small
          kind="secondary"
          icon="calendar"
          title={t('trip_trackings.add_dates')}
          onPress={() => void pushOnce(`/user-trip/${trip.id}/basic-info`)}
        />
      )}
    </Card>
  );
}

function TrackingsCard({ page, trackings }: CardProps) {
  const t = useTexts(tripTrackingTexts);
  const locale = useLocale();
  const { list, groups, summary, ask } = trackings;
  // Whoever has just set them up wants to see them.
  const [expanded, setExpanded] = useState(trackings.isNew);
  const { shown: edited, open, show, close } = useOpening<number>();
  return (
    <CollapsibleSection
      icon="bell"
      title={t('trip_trackings.panel_title')}
      subtitle={summary ? summaryWords(locale, summary) : undefined}
      count={list.length}
      expanded={expanded}
      onToggle={() => setExpanded(!expanded)}
    >
      <TrackingEntries trackings={list} groups={groups} onEdit={page.offline ? undefined : show} />
      <View style={styles.foot}>
        <SetupGaps summary={summary} onAddOrigin={page.offline ? undefined : ask} />
        {!page.offline && <AddTrackings trip={page.trip} />}
      </View>
      {edited && (
        <LateTripTrackingsSheet
          visible={open}
          onClose={close}
          trip={page.trip}
          initialAction={{ type: 'edit', id: edited }}
        />
      )}
    </CollapsibleSection>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space.m },
  card: { gap: space.m, alignItems: 'flex-start' },
  foot: { gap: space.m, alignItems: 'flex-start', padding: space.l },
});
