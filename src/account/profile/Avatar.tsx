/*
 * Draws a circle of the given size, filled with a picture, a letter or a figure, tried in that
 * order. An anonymous account is drawn like no account at all, even when it carries a picture or a
 * name.
 */
import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { radius } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Picture } from '@/platform/pictures';
import type { User } from '@/records/user';

type Props = { user: User | null; size: number };

/** The traveller's picture, else the first letter of the name; a figure for who has no account. */
export function Avatar({ user, size }: Props) {
  const { colors } = useColors();
  // `||` rather than `??` lets an empty thumbnail address fall through to the full picture, and an
  // empty one there to the letter.
  const uri = user?.avatar_thumbnail_url || user?.avatar_url;
  const shape = { width: size, height: size, borderRadius: radius.round };
  if (uri && !user.anonymous)
    return (
      <Picture
        uri={uri}
        alt=""
        style={[shape, styles.edge, { borderColor: colors.border }]}
        testID="avatar-picture"
      />
    );
  // Spreading splits by code points, so an emoji in front is not cut in half. " ada" gives "a",
  // drawn as "A"; a blank name gives undefined, and the figure steps in.
  const letter = !user || user.anonymous ? '' : [...(user.full_name?.trim() ?? '')][0];
  // Tells the two figures apart: an account without a name keeps the primary colour, no account
  // gets the grey one.
  const known = !!user && !user.anonymous;
  return (
    <View
      style={[
        shape,
        styles.middle,
        { backgroundColor: known ? colors.primary : colors.backgroundTertiary },
      ]}
    >
      {letter ? (
        <Text
          weight="bold"
          color="buttonText"
          allowFontScaling={false}
          style={{ fontSize: size * 0.42, lineHeight: size * 0.56 }}
        >
          {letter.toUpperCase()}
        </Text>
      ) : (
        <Icon name="user" size={size * 0.55} color={known ? 'buttonText' : 'textSecondary'} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  edge: { borderWidth: 1 },
  middle: { alignItems: 'center', justifyContent: 'center' },
});
