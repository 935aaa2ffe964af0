import { isValidElement, type ReactElement, type ReactNode } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { Button, type ButtonProps } from '@/core/ui/Button';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';

import type { SearchFormProps } from './searchForm.types';

type Props = Pick<SearchFormProps, 'title' | 'categories' | 'inSheet'> & {
  /** A button of its own where a partner's site opens. */
  button: ButtonProps | ReactElement;
  /** Why the last search has found nothing. */
  problem: string | null;
  children: ReactNode;
};

/** Of the window. Suggestions and notices come and go in it without moving the sheet. */
const SHEET_SHARE = 0.55;
/** Where the sheet also shows what is found, or has more to say over the fields. */
export const TALL_SHEET_SHARE = 0.7;

/** The fields of a search, with its button always in reach. */
export function SearchFormFrame({
  title,
  categories,
  inSheet = false,
  button,
  problem,
  children,
}: Props) {
  const height =
    useWindowDimensions().height * (inSheet === 'tall' ? TALL_SHEET_SHARE : SHEET_SHARE);
  const footer = (
    <View style={styles.footer}>
      {problem && <ErrorNotice text={problem} />}
      {isValidElement(button) ? button : <Button wide icon="search" {...button} />}
    </View>
  );
  const fields = (
    <View style={styles.fields}>
      {categories}
      {children}
    </View>
  );
  if (inSheet)
    return (
      <View style={[styles.sheet, { height }]}>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.inSheet}>
          {fields}
        </ScrollView>
        <View style={styles.sheetFoot}>{footer}</View>
      </View>
    );
  return (
    <Screen back title={title} footer={footer}>
      {fields}
    </Screen>
  );
}

const styles = StyleSheet.create({
  fields: { gap: space.l },
  footer: { gap: space.m },
  sheet: { flexShrink: 1 },
  inSheet: { paddingHorizontal: space.xl, paddingVertical: space.s },
  sheetFoot: { paddingHorizontal: space.xl, paddingTop: space.m },
});
