import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { baseOf } from '@/core/languages/languageCatalog';
import { setSigns } from '@/core/texts/texts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { ColorName } from '@/core/ui/themeColors';
import { useColors } from '@/core/ui/useColors';
import type { Speaker } from '@/translate/kept/liveSession.types';
import { LanguageText } from '@/translate/lines/LanguageText';

import { languageTag, SIDE_COLORS } from './sides';

type BubbleProps = {
  side: Speaker;
  /** Two columns stand beside each other. */
  wide?: boolean;
  /** What is still being said. */
  passing?: boolean;
  children: ReactNode;
};

/** The traveller's words stand at the end of a line, those of the other person at its start. */
export function Bubble({ side, wide, passing, children }: BubbleProps) {
  const { colors } = useColors();
  return (
    <View
      style={[
        styles.bubble,
        side === 'user' ? styles.user : styles.other,
        wide && styles.wide,
        { backgroundColor: colors[SIDE_COLORS[side].tint] },
        passing && [styles.passing, { borderColor: colors[SIDE_COLORS[side].fill] }],
      ]}
    >
      {children}
    </View>
  );
}

type PanelProps = {
  side: Speaker;
  /** Of the text. */
  language: string;
  text: string;
  /** It is what was said, not its translation. */
  isSource?: boolean;
  /** More is on its way. */
  grows?: boolean;
  /** In place of words that aren't there. */
  quiet?: boolean;
  /** Stands for the language in the line above, where the text itself is in another. */
  tag?: string;
  trailing?: ReactNode;
  children?: ReactNode;
};

/** A text of the conversation below the name of its language. */
export function BubblePanel(props: PanelProps) {
  const {
    side,
    language,
    text,
    isSource,
    grows,
    quiet,
    tag = language,
    trailing,
    children,
  } = props;
  const { colors } = useColors();
  const ink: ColorName = isSource ? 'buttonText' : 'text';
  const faint: ColorName = isSource ? 'buttonText' : 'textSecondary';
  return (
    <View style={[styles.panel, isSource && { backgroundColor: colors[SIDE_COLORS[side].fill] }]}>
      <View style={styles.head}>
        <Text tinted={!isSource} size="caption" weight="medium" color={faint} style={styles.tag}>
          {languageTag(tag)}
        </Text>
        {trailing && <View style={styles.trailing}>{trailing}</View>}
      </View>
      <LanguageText
        language={language}
        size="title"
        color={quiet ? faint : ink}
        tinted={!isSource}
        selectable={!grows}
        grows={grows}
        aria-live={isSource ? undefined : 'polite'}
      >
        {setSigns(baseOf(language), text)}
      </LanguageText>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  bubble: {
    maxWidth: '90%',
    minWidth: 140,
    borderRadius: radius.l + 4,
    overflow: 'hidden',
  },
  user: { alignSelf: 'flex-end', borderEndEndRadius: radius.s / 2 },
  other: { alignSelf: 'flex-start', borderEndStartRadius: radius.s / 2 },
  wide: { maxWidth: '46%' },
  passing: { borderWidth: 1, borderStyle: 'dashed' },
  panel: { gap: space.xs, paddingHorizontal: space.l, paddingVertical: space.m },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  tag: { flex: 1 },
  // A button is higher than the line that it stands in.
  trailing: { marginVertical: -space.m, marginEnd: -space.m },
});
