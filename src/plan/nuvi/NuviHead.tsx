import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { FadeIn } from '@/core/ui/FadeIn';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { NUVI, type NuviActivity } from './activity';
import { NuviLine } from './NuviLine';
import { NuviWorkPicture } from './NuviWorkPicture';

type Props = {
  activity: NuviActivity;
  line: string;
  sub?: string | null;
  /** Off: the picture stands still and the line is drawn as written. */
  working?: boolean;
  /** The picture has a check mark. */
  done?: boolean;
  pictureSize?: number;
  /** The words can be pressed. */
  onPress?: () => void;
  /** A button at the end. */
  children?: ReactNode;
};

/** The assistant and what it says: the top of all its cards. */
export function NuviHead({
  activity,
  line,
  sub,
  working = true,
  done,
  pictureSize = 84,
  onPress,
  children,
}: Props) {
  const Words = onPress ? Pressable : View;
  const said = `${line}\n${sub}`;
  const [first] = useState(said);
  // What is said first is there at once; a new text is a new element, which fades in.
  const Appearing = said === first ? View : FadeIn;
  return (
    <View style={styles.row}>
      <NuviWorkPicture
        key={activity}
        activity={activity}
        size={pictureSize}
        still={!working}
        done={done}
      />
      <Words
        style={styles.words}
        accessibilityRole={onPress && 'button'}
        {...(onPress && { onPress })}
      >
        <Text size="small" weight="bold" color="primary" maxFontSizeMultiplier={1.4}>
          {NUVI}
        </Text>
        <Appearing key={said}>
          <NuviLine line={line} working={working} weight="bold" />
          {!!sub && (
            <Text size="small" color="textSecondary" maxFontSizeMultiplier={1.5}>
              {sub}
            </Text>
          )}
        </Appearing>
      </Words>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1, minWidth: 0 },
});
