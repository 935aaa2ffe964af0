import type { Dispatch, SetStateAction } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Button, type ButtonProps } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNow } from '@/core/ui/useNow';
import type { GuideDeparture } from '@/records/departure';
import { localToday } from '@/trips/facts/tripDates';
import { tripTimeStatus } from '@/trips/facts/tripTimeStatus';
import { formatTripDates } from '@/trips/words/formatCompactDateRange';
import { earlierDay, timeOfDay } from '@/trips/words/timeOfDay';

import { departureTexts } from '../departureTexts';
import { type Draft, NOTHING_WRITTEN } from './draft';
import { GroupMessage } from './GroupMessage';
import { guideTexts } from './guideTexts';
import { TravelerRow } from './TravelerRow';

interface Props {
  group: GuideDeparture;
  draft: Draft;
  onDraft: Dispatch<SetStateAction<Draft>>;
  isWriting: boolean;
  onWrite: (open: boolean) => void;
  showsCheckins: boolean;
  onCheckins: (open: boolean) => void;
}

export function GroupCard({ group, draft, onDraft, ...parts }: Props) {
  const t = useTexts(guideTexts, departureTexts);
  const { isWriting, onWrite, showsCheckins, onCheckins } = parts;
  const { start_date, end_date, running, last_checkin_at: last, my_copy_id: copy } = group;
  const locale = useLocale();
  const today = useNow(localToday);
  const dates = formatTripDates(locale, start_date, end_date);
  const travelers = group.travelers ?? [];
  const status = tripTimeStatus({ from_date: start_date, to_date: end_date }, today);
  const starts =
    status?.kind === 'upcoming'
      ? t('agency_guide.starts_in', { count: status.daysUntil })
      : status && t('agency_guide.starts_today');
  const when = running ? t('agency_guide.on_trip', { n: group.day_number ?? 1 }) : starts;
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        {!!when && <Badge kind={running ? 'success' : 'info'} text={when} />}
        <Text size="small" color="textSecondary">
          {dates}
        </Text>
      </View>
      <Text heading size="title" weight="bold">
        {group.name}
      </Text>
      <Text size="small" color="textSecondary">
        {[
          t('agency_guide.travelers', { count: group.joined_count, sharing: group.sharing_count }),
          last && t('agency_guide.last_checkin', { time: timeOfDay(last) }),
          last && earlierDay(locale, last, today),
        ]
          .filter(Boolean)
          .join(' · ')}
      </Text>
      <View style={styles.ways}>
        <Way
          of={group}
          kind="primary"
          icon="translate"
          title={t('agency_guide.group_translation')}
          onPress={() => void pushOnce('/group-translate/host')}
        />
        <Way
          of={group}
          title={t('agency_guide.message_group')}
          onPress={() => onWrite(!isWriting)}
        />
        <Way
          of={group}
          title={t('agency_guide.checkins', { count: group.sharing_count })}
          onPress={() => onCheckins(!showsCheckins)}
        />
        {copy != null && (
          <Way
            of={group}
            kind="quiet"
            title={t('agency_departure.open_trip')}
            onPress={() => void pushOnce(`/user-trip/${copy}`)}
          />
        )}
      </View>
      {isWriting && (
        <GroupMessage
          group={group}
          draft={draft}
          onChange={onDraft}
          onSent={() => {
            onDraft(NOTHING_WRITTEN);
            onWrite(false);
          }}
        />
      )}
      {showsCheckins && !travelers.length && (
        <Text color="textSecondary">{t('agency_guide.no_checkins')}</Text>
      )}
      {showsCheckins && travelers.map((traveler, i) => <TravelerRow key={i} traveler={traveler} />)}
    </Card>
  );
}

/** They share the lines that they need. Each group has the same ones. */
const Way = ({ of, ...button }: ButtonProps & { of: GuideDeparture }) => (
  <View style={styles.way}>
    <Button small wide kind="secondary" about={of.name} {...button} />
  </View>
);

const styles = StyleSheet.create({
  card: { gap: space.m },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  ways: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  way: { flexGrow: 1 },
});
