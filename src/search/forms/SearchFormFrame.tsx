import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Button, type ButtonProps } from '@/core/ui/Button';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';

import type { SearchFormProps } from './searchForm.types';

type Props = Pick<SearchFormProps, 'title' | 'categories'> & {
  button: ButtonProps;
  /** Why the last search has found nothing. */
  problem: string | null;
  children: ReactNode;
};

/** The fields of a search, with its button always in reach. */
export function SearchFormFrame({ title, categories, button, problem, children }: Props) {
  const footer = (
    <View style={styles.footer}>
      {problem && <ErrorNotice text={problem} />}
      <Button wide icon="search" {...button} />
    </View>
  );
  return (
    <Screen back title={title} footer={footer}>
      <View style={styles.fields}>
        {categories}
        {children}
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({ fields: { gap: space.l }, footer: { gap: space.m } });
