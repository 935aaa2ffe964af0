import { useState } from 'react';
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
import type { TripCardPage } from '@/trips/cardPage.types';

import { AddWatches } from './AddWatches';
import { MatchNotice } from './MatchNotice';
import { SetupForm } from './SetupForm';
import { setupTexts } from './setupTexts';
import { summaryWords } from './summaryWords';
import { TrackingLimitBanner } from './TrackingLimitBanner';
import { tripWatchTexts } from './tripWatchTexts';
import { type TripWatchesView, useTripWatches } from './useTripWatches';
import { WatchEntries } from './WatchEntries';

type Props = { page: TripCardPage };

/** A guest who signs in on this page takes the trip along: from then on the account asks for it. */
export const TripWatchesPanel = ({ page }: Props) => (
  <TripWatches key={page.trip.user_id} page={page} />
);

/** What the flights and stays of a trip cost, and all that it takes to have them watched. */
function TripWatches({ page }: Props) {
  const t = useTexts(tripWatchTexts, setupTexts);
  const watches = useTripWatches(page);
  const { phase, list, problem } = watches;
  const { trip, offline } = page;
  return (
    <View style={styles.panel}>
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
      {phase === 'needs_input' && !offline && !watches.isFormOpen && (
        <RowGroup>
          <Row
            icon="bell"
            title={t('trip_trackings.panel_title')}
            text={t('trip_trackings.search_offers')}
            opens
            onPress={watches.ask}
          />
        </RowGroup>
      )}
      {phase === 'needs_input' && !offline && watches.isFormOpen && (
        <SetupForm
          trip={trip}
          origin={watches.origin}
          busy={watches.isStarting}
          problem={problem}
          onStart={(from) => void watches.start(from)}
        />
      )}
      {list.length > 0 ? (
        <WatchesCard page={page} watches={watches} />
      ) : (
        phase === 'ready' && !offline && <NoWatches page={page} />
      )}
      <MatchNotice
        match={watches.match.state}
        isWanted={watches.isBehind}
        onMatch={() => void watches.match.run()}
      />
      {watches.isLimited && <TrackingLimitBanner />}
    </View>
  );
}

function NoWatches({ page: { trip } }: Props) {
  const t = useTexts(tripWatchTexts);
  const hasDates = !!trip.from_date;
  return (
    <Card style={styles.card}>
      <Text heading weight="medium">
        {t('trip_trackings.panel_title')}
      </Text>
      <Text size="small" color="textSecondary">
        {t(hasDates ? 'trip_trackings.empty_hint' : 'trip_trackings.no_dates_hint')}
      </Text>
      {hasDates ? (
        <AddWatches trip={trip} />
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

function WatchesCard({ page, watches }: Props & { watches: TripWatchesView }) {
  const t = useTexts(tripWatchTexts);
  const locale = useLocale();
  const { list, groups, summary, ask } = watches;
  // Whoever has just set them up wants to see them.
  const [expanded, setExpanded] = useState(watches.isNew);
  return (
    <CollapsibleSection
      icon="bell"
      title={t('trip_trackings.panel_title')}
      subtitle={summary ? summaryWords(locale, summary) : undefined}
      count={list.length}
      expanded={expanded}
      onToggle={() => setExpanded(!expanded)}
    >
      <WatchEntries watches={list} groups={groups} />
      <View style={styles.foot}>
        {summary?.missing.map((what) => (
          <Text key={what} size="small" color="textSecondary">
            {t(`trip_trackings.setup_missing_${what}`)}
          </Text>
        ))}
        {summary?.pinnedStays && (
          <Text size="small" color="textSecondary">
            {t('trip_trackings.setup_pinned_stays')}
          </Text>
        )}
        {!page.offline && summary?.missing.includes('origin') && (
          <Button
            small
            kind="secondary"
            icon="plane"
            title={t('trip_trackings.setup_add_origin')}
            onPress={ask}
          />
        )}
        {!page.offline && <AddWatches trip={page.trip} />}
      </View>
    </CollapsibleSection>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space.m },
  card: { gap: space.m, alignItems: 'flex-start' },
  foot: { gap: space.m, alignItems: 'flex-start', padding: space.l },
});
