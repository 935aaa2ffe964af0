import { StyleSheet, View } from 'react-native';

import { openLink, webAddress } from './links';
import { markdownBlocks } from './markdownBlocks';
import { type RichBlock, richTextBlocks, type RichSpan } from './richTextBlocks';
import { space } from './scale';
import { Text } from './Text';
import { useColors } from './useColors';

function Span({ text, strong, em, href }: RichSpan) {
  const address = href && webAddress(href);
  return (
    <Text
      size="small"
      weight={strong ? 'bold' : 'regular'}
      color={address ? 'link' : strong ? 'text' : 'textSecondary'}
      accessibilityRole={address ? 'link' : undefined}
      onPress={address ? () => void openLink(address) : undefined}
      style={[em && styles.em, !!address && styles.link]}
    >
      {text}
    </Text>
  );
}

function Block({ kind, mark, depth = 0, spans }: RichBlock) {
  const { colors } = useColors();
  if (kind === 'heading')
    return (
      <Text heading weight="bold" style={styles.heading}>
        {spans.map(({ text }) => text).join('')}
      </Text>
    );
  const words = (
    <Text size="small" color="textSecondary" style={styles.words}>
      {spans.map((span, i) => (
        <Span key={i} {...span} />
      ))}
    </Text>
  );
  if (kind === 'quote')
    return <View style={[styles.quote, { borderColor: colors.border }]}>{words}</View>;
  if (kind !== 'item') return words;
  return (
    <View style={[styles.item, { paddingStart: (depth - 1) * space.l }]}>
      <Text size="small" color="textSecondary" style={styles.mark}>
        {mark}
      </Text>
      {words}
    </View>
  );
}

/** HTML or Markdown from outside as text of the app: no markup of it is ever run. */
export function RichText(props: { html: string } | { markdown: string }) {
  const blocks = 'html' in props ? richTextBlocks(props.html) : markdownBlocks(props.markdown);
  return (
    <View style={styles.text}>
      {blocks.map((block, i) => (
        <Block key={i} {...block} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  text: { gap: space.m },
  words: { lineHeight: 22, flexShrink: 1 },
  heading: { marginTop: space.xs },
  em: { fontStyle: 'italic' },
  link: { textDecorationLine: 'underline' },
  item: { flexDirection: 'row', gap: space.s },
  mark: { minWidth: 14, lineHeight: 22 },
  quote: { borderStartWidth: 4, paddingStart: space.m },
});
