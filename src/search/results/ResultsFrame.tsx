import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Screen } from '@/core/ui/Screen';

import { ResultsPaneHeader } from './ResultsPaneHeader';

type Props = ComponentProps<typeof ResultsPaneHeader> & {
  /** Beside the form, which is the way back. */
  embedded?: boolean;
  back: () => void;
  children: ReactNode;
};

/** Results as a screen of their own, or as the other half of the form's. */
export const ResultsFrame = ({ embedded, back, children, right, ...header }: Props) =>
  embedded ? (
    <View style={styles.pane}>
      <ResultsPaneHeader {...header} right={right} />
      {children}
    </View>
  ) : (
    <Screen {...header} back={back} actions={right} scroll={false} padded={false}>
      {children}
    </Screen>
  );

const styles = StyleSheet.create({ pane: { flex: 1 } });
