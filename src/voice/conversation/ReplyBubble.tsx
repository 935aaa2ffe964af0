/*
 * Draws the reply to a request as one bubble, with the note and the children below the text. With
 * onOpen the whole bubble is a link, and the bold label only shows where it leads. The height of
 * the reply's text is measured after layout and kept in state, which then lets a short, bare reply
 * move closer to the request.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { lineHeight, radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import type { CommandReply } from '../history/commandHistory.types';

type Props = {
  id: string;
  reply: CommandReply;
  /** In place of the reply's text: it can be selected. */
  answer?: string;
  isFailure: boolean;
  /**
   * Without it the bubble is disabled and has no role of a link.
   */
  onOpen?: () => void;
  /** What can be done with it. */
  children?: ReactNode;
};

/** The sentence that answers a request. A short one leans on the request itself. */
export function ReplyBubble({ id, reply, answer, isFailure, onOpen, children }: Props) {
  const { colors } = useColors();
  const [isShort, setShort] = useState(false);
  const ink = isFailure ? 'errorText' : 'text';
  const label = reply.link?.label;
  // Cuts the text around the label: "Open Day 2 now" with the label "Day 2" gives "Open " and ["
  // now"]. If the label occurs twice, the first one becomes bold and join puts the second back as
  // plain text.
  const [before, ...after] = label ? reply.text.split(label) : [reply.text];
  // A label that isn't in the text leaves a single part, and the text is then drawn whole.
  const hasLink = !!label && after.length > 0;
  // Starts out false and can turn true only after the first layout: one line stays below 1.5 line
  // heights, two lines don't. Anything besides the text keeps the full spacing.
  const compact = isShort && !answer && !children && !reply.note;
  return (
    <Pressable
      disabled={!onOpen}
      accessibilityRole={onOpen && 'link'}
      accessibilityLabel={onOpen && reply.text}
      onPress={onOpen}
      testID={`history-reply-bubble-${id}`}
      style={({ pressed }) => [
        styles.bubble,
        { backgroundColor: colors.backgroundTertiary, borderColor: colors.cardBackground },
        compact && styles.compact,
        pressed && styles.pressed,
      ]}
    >
      {answer ? (
        <Text tinted selectable color={ink} testID={`answer-text-${id}`}>
          {answer}
        </Text>
      ) : (
        <Text
          tinted
          color={ink}
          testID={`history-reply-text-${id}`}
          onLayout={({ nativeEvent }) =>
            setShort(nativeEvent.layout.height < 1.5 * lineHeight.body)
          }
        >
          {hasLink ? (
            <>
              {before}
              <Text tinted weight="bold" color="primary">
                {label}
              </Text>
              {after.join(label)}
            </>
          ) : (
            reply.text
          )}
        </Text>
      )}
      {!!reply.note && (
        <View style={styles.note}>
          <Icon name="wand" size={14} color="textSecondary" />
          <Text tinted size="small" color="textSecondary" style={styles.noteText}>
            {reply.note}
          </Text>
        </View>
      )}
      {children}
    </Pressable>
  );
}

/**
 * The negative margin of compact outweighs the usual gap and draws the bubble up towards the
 * request.
 */
const styles = StyleSheet.create({
  bubble: {
    gap: space.s,
    maxWidth: '92%',
    alignSelf: 'flex-start',
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.l,
    borderEndStartRadius: radius.s / 2,
    borderWidth: 2,
  },
  compact: { marginTop: -14, paddingVertical: space.s },
  pressed: { opacity: 0.7 },
  note: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  noteText: { flexShrink: 1 },
});
