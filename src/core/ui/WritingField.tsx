import type { ComponentProps, ReactNode, RefObject } from 'react';
import { Pressable, StyleSheet, type TextInput, useWindowDimensions, View } from 'react-native';

import { IconButton } from './IconButton';
import { radius, space, touch } from './scale';
import { TextField } from './TextField';

const GREATEST_HEIGHT = 230;
/** The foot of the field, where its buttons stand clear of the text. */
const FOOT = touch + space.s;

type Props = Omit<
  ComponentProps<typeof TextField>,
  'labelHidden' | 'multiline' | 'trailing' | 'style'
> & {
  ref: RefObject<TextInput | null>;
  value: string;
  clearLabel: string;
  /** Left out, the field has no foot and takes no more room than its words. */
  onClear?: () => void;
  /** With its foot, and with little or nothing written in it. */
  height?: number;
  /** It stands out from the page, as the first thing to do there. */
  raised?: boolean;
  /** More buttons for its foot. */
  children?: ReactNode;
};

/** For wishes in one's own words. Grows with what is written in it, up to a third of the window. */
export function WritingField({
  ref,
  value,
  clearLabel,
  onClear,
  height = 132,
  raised = false,
  children,
  ...rest
}: Props) {
  const window = useWindowDimensions();
  return (
    <View style={[styles.field, raised && styles.raised]}>
      <TextField
        ref={ref}
        labelHidden
        value={value}
        multiline
        autoCapitalize="sentences"
        returnKeyType="done"
        submitBehavior="blurAndSubmit"
        style={[
          styles.input,
          onClear && [styles.roomy, { minHeight: height - FOOT }],
          { maxHeight: Math.round(Math.min(GREATEST_HEIGHT, window.height * 0.28)) },
        ]}
        {...rest}
      />
      {onClear && (
        <>
          <Pressable
            accessible={false}
            tabIndex={-1}
            onPress={() => ref.current?.focus()}
            style={styles.foot}
          />
          <View style={styles.buttons}>
            {value.trim() !== '' && (
              <IconButton icon="close" size={20} label={clearLabel} onPress={onClear} />
            )}
            {children}
          </View>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { borderRadius: radius.m + 2 },
  raised: {
    boxShadow: '0px 2px 4px rgba(15, 40, 60, 0.08), 0px 10px 28px rgba(15, 40, 60, 0.14)',
  },
  input: {
    minHeight: 0,
    fontSize: 18,
    lineHeight: 26,
    paddingTop: space.l,
    paddingBottom: space.m,
    // What a phone's field does by itself, a browser's does only when told.
    ...({ fieldSizing: 'content' } as object),
  },
  roomy: { marginBottom: FOOT, paddingBottom: 0 },
  foot: { position: 'absolute', bottom: 0, start: 0, end: 0, height: FOOT },
  buttons: { position: 'absolute', bottom: space.s, end: space.s, flexDirection: 'row' },
});
