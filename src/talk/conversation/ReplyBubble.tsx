import type { ReactNode } from 'react';
import { PixelRatio, Pressable, StyleSheet, View } from 'react-native';

import { Icon, type IconName } from '@/core/ui/Icon';
import { lineHeight, radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { joinSentences } from '@/wording/joinSentences';

import type { CommandReply } from '../history/commandHistory.types';
import { Sentence } from './Sentence';

/** How far a short reply reaches over the request. */
export const LEAN = 14;

type Props = {
  id: string;
  reply: CommandReply;
  /** In place of the reply's text: it can be selected. */
  answer?: string;
  isFailure: boolean;
  onOpen?: () => void;
  /** It is short, and leans on the request itself. */
  compact?: boolean;
  /** Hears whether the reply's text takes more than one line. */
  onLong?: (isLong: boolean) => void;
  /** What can be done with it. */
  children?: ReactNode;
};

const Note = ({ icon, text }: { icon: IconName; text: string }) => (
  <View style={styles.note}>
    <Icon name={icon} size={14} color="textSecondary" />
    <Text tinted size="small" color="textSecondary" style={styles.noteText}>
      {text}
    </Text>
  </View>
);

/** All that it says, read out as one. */
export const wordsOfReply = ({ text, note, whomToCall }: CommandReply, answer = text): string =>
  joinSentences([answer, note, whomToCall]);

/** The sentence that answers a request. */
export function ReplyBubble(props: Props) {
  const { id, reply, answer, isFailure, onOpen, compact, onLong, children } = props;
  const { colors } = useColors();
  const ink = isFailure ? 'errorText' : 'text';
  const shape = [
    styles.bubble,
    { backgroundColor: colors.backgroundTertiary, borderColor: colors.cardBackground },
    compact && styles.compact,
  ];
  const testID = `history-reply-bubble-${id}`;
  const content = (
    <>
      {answer ? (
        <Text tinted selectable color={ink} testID={`answer-text-${id}`}>
          {answer}
        </Text>
      ) : (
        <Sentence
          text={reply.text}
          emphasis={reply.link?.label}
          emphasisColor="primary"
          color={ink}
          testID={`history-reply-text-${id}`}
          onLayout={({ nativeEvent }) =>
            onLong?.(nativeEvent.layout.height > 1.5 * lineHeight.body * PixelRatio.getFontScale())
          }
        />
      )}
      {!!reply.note && <Note icon="wand" text={reply.note} />}
      {!!reply.whomToCall && <Note icon="shield" text={reply.whomToCall} />}
      {children}
    </>
  );
  // A control that is switched off would switch off the buttons in it too.
  if (!onOpen)
    return (
      <View testID={testID} style={shape}>
        {content}
      </View>
    );
  return (
    <Pressable
      accessibilityRole="link"
      accessibilityLabel={wordsOfReply(reply, answer)}
      onPress={onOpen}
      testID={testID}
      style={({ pressed }) => [shape, pressed && styles.pressed]}
    >
      {content}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bubble: {
    gap: space.s,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.l,
    borderEndStartRadius: radius.s / 2,
    borderWidth: 2,
  },
  compact: { alignSelf: 'flex-end', marginTop: -LEAN - space.s, paddingVertical: space.s },
  pressed: { opacity: 0.7 },
  note: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  noteText: { flexShrink: 1 },
});
