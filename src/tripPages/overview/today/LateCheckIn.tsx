import { StyleSheet } from 'react-native';

import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { allDaysOf } from '@/trips/facts/tripDays';

import type { Overview } from '../overview.types';
import { CardCheckIn } from './CardCheckIn';
import { isUnderWay } from './daysAtHand';

/**
 * In the night after the last day, and on the way there, no day has a card that leads to help. Nor has
 * any after the trip, when a call for help may still have to be ended.
 */
export const needsLateCheckIn = (page: Overview): boolean =>
  page.isOwner &&
  page.trip.state === 'planned' &&
  !isUnderWay(page) &&
  (page.dayNow !== null || page.isCallOpen);

export function LateCheckIn({ page }: { page: Overview }) {
  const day = allDaysOf(page.trip)[(page.dayNow ?? 1) - 1];
  return (
    <Card padded={false} style={styles.card}>
      <CardCheckIn page={page} atHand={{ day: day ?? {} }} />
    </Card>
  );
}

const styles = StyleSheet.create({ card: { paddingTop: space.m } });
