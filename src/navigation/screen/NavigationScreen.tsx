import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { useRouteParams } from '@/core/ui/routeParams';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { router } from '@/core/ui/router';
import { useColors } from '@/core/ui/useColors';

import { NavigationView } from '../map/NavigationView';
import { NavigationErrorView } from '../panels/NavigationErrorView';
import { type NavigationGoal, readGoal } from './navigationGoal';
import { navigationScreenTexts } from './navigationScreenTexts';
import { useJourney } from './useJourney';

const close = () => router.backOr('/audio');

/** Leads to the place that the address names. Another place is another journey. */
export function NavigationScreen() {
  const goal = readGoal(useRouteParams());
  const { at, trip, dayId } = goal;
  const key = [at?.latitude, at?.longitude, trip?.type, trip?.id, dayId].join();
  return <Guidance key={key} goal={goal} />;
}

function Guidance({ goal }: { goal: NavigationGoal }) {
  const t = useTexts(navigationScreenTexts);
  const { journey, hours, mode, setMode, retry } = useJourney(goal);
  if (journey === undefined) return <Loading />;
  if (!journey || !goal.at)
    return <NavigationErrorView error="route" onRetry={retry} onClose={close} />;
  const name = goal.name || t('navigation.destination');
  return (
    <NavigationView
      journey={journey}
      destination={{ ...goal.at, name, isPinned: goal.isPinned }}
      tripId={goal.trip?.id ?? null}
      hours={hours}
      mode={mode}
      onModeChange={setMode}
      onRetry={retry}
      onClose={close}
    />
  );
}

function Loading() {
  const t = useTexts(navigationScreenTexts, commonTexts);
  const { colors } = useColors();
  return (
    <View style={[styles.page, { backgroundColor: colors.background }]}>
      <ActivityIndicator size="large" color={colors.primary} />
      <Text color="textSecondary" align="center">
        {t('navigation.loading_route')}
      </Text>
      <Button kind="quiet" title={t('common.cancel')} onPress={close} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.l },
});
