import { isValidElement, type ReactElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Button, type ButtonProps } from '@/core/ui/Button';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';

import type { SearchFormProps } from './searchForm.types';

type Props = Pick<SearchFormProps, 'title' | 'categories'> & {
  /** A button of its own where a partner's site opens. */
  button: ButtonProps | ReactElement;
  /** Why the last search has found nothing. */
  problem: string | null;
  children: ReactNode;
};

/** The fields of a search, with its button always in reach. */
export function SearchFormFrame({ title, categories, button, problem, children }: Props) {
  const footer = (
    <View style={styles.footer}>
      {problem && <ErrorNotice text={problem} />}
      {isValidElement(button) ? button : <Button wide icon="search" {...(button as ButtonProps)} />}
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
