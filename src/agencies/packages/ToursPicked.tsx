import { StyleSheet, View } from 'react-native';

import { useLoaded } from '@/core/client/useLoaded';
import { useAuth } from '@/core/session/useAuth';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { askRoute } from '../client/askRoute';
import { packageRoute } from '../client/packageRoute';
import { dismissPickedTour, fetchPickedTours } from '../client/recommendationCalls';
import { pickedTexts } from './pickedTexts';
import { reasonText } from './reasonText';
import { TourRow } from './TourRow';

const pickedFor = async (_userId: number) => ({ picked: await fetchPickedTours() });

/** Tours for the traveller's next trips, each with why it was picked. Nothing, while there are none. */
export function ToursPicked() {
  const { user, hasAccount } = useAuth();
  return hasAccount && user ? <Picked key={user.id} userId={user.id} /> : null;
}

function Picked({ userId }: { userId: number }) {
  const t = useTexts(pickedTexts);
  const locale = useLocale();
  const { data, change } = useLoaded(pickedFor, userId);
  if (!data?.picked.length) return null;

  function dismiss(id: number): void {
    change(({ picked }) => ({ picked: picked.filter((one) => one.id !== id) }));
    dismissPickedTour(id).catch(() => undefined);
  }
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Text heading size="title" weight="bold">
          {t('package_search.picked.title')}
        </Text>
        <Text size="small" color="textSecondary">
          {t('package_search.picked.subtitle')}
        </Text>
      </View>
      {data.picked.map(({ id, reason, package: tour }) => (
        <Card key={id} padded={false}>
          <Text size="small" weight="medium" color="primary" style={styles.reason}>
            {reasonText(locale, reason)}
          </Text>
          <TourRow tour={tour} onPress={() => pushOnce(packageRoute(tour))} />
          <View style={styles.actions}>
            <Button
              small
              title={t('package_search.picked.ask')}
              about={tour.title}
              onPress={() => pushOnce(askRoute(tour, 'recommendation'))}
            />
            <Button
              small
              kind="secondary"
              title={t('agency_market.recommend.not_interested')}
              about={tour.title}
              onPress={() => dismiss(id)}
            />
          </View>
        </Card>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.m, marginBottom: space.l },
  head: { gap: space.xs },
  reason: { paddingHorizontal: space.m, paddingTop: space.m },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingBottom: space.m,
  },
});
