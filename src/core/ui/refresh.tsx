import { type ReactElement, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import { useTexts } from '../texts/useTexts';
import { RefreshGesture } from '@/platform/screen/refreshGesture';

import { uiTexts } from './uiTexts';
import { useColors } from './useColors';

type Props = {
  /** Loads again; the sign of work stays until it is done. It shows its own failures. */
  run: () => Promise<unknown>;
  /** For lists that begin under a title row. */
  offset?: number;
  children?: ReactElement;
  style?: StyleProp<ViewStyle>;
};

/** For the `refreshControl` of a scroll view or list. */
export function Refresh({ run, ...rest }: Props) {
  const { colors } = useColors();
  const t = useTexts(uiTexts);
  const [refreshing, setRefreshing] = useState(false);
  const again = () => {
    setRefreshing(true);
    const done = () => setRefreshing(false);
    run().then(done, done);
  };
  return (
    <RefreshGesture
      refreshing={refreshing}
      onRefresh={again}
      color={colors.primary}
      background={colors.cardBackground}
      label={t('ui.refresh')}
      {...rest}
    />
  );
}
