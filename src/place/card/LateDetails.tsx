import { StyleSheet, View } from 'react-native';

import { space, touch } from '@/core/ui/scale';
import { lateView } from '@/core/ui/lateView';

import type { StopDetailsProps } from './StopDetails';

/** Lists of stops show before the code that tells more of each. Nothing moves when it is there. */
const BeforeDetails = ({ children }: StopDetailsProps) => (
  <View style={styles.details}>
    <View style={styles.actions} />
    {children}
  </View>
);

export const LateDetails = lateView<StopDetailsProps>(
  () => import('./StopDetails').then((file) => file.StopDetails),
  BeforeDetails,
);

const styles = StyleSheet.create({
  details: { gap: space.m, paddingTop: space.xs },
  actions: { height: touch },
});
