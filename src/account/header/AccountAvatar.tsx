/*
 * Chooses between the avatar of a user with an account and a neutral figure, which stands for a
 * missing user and an anonymous one alike.
 */
import { StyleSheet, View } from 'react-native';

import { Avatar } from '@/core/ui/Avatar';
import { Icon } from '@/core/ui/Icon';
import { radius } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import type { User } from '@/records/user';

type Props = { user: User | null; size: number };

/** The traveller's picture or initials; a figure for who has no account. */
export function AccountAvatar({ user, size }: Props) {
  const { colors } = useColors();
  if (user && !user.anonymous) return <Avatar user={user} size={size} />;
  // The size comes from the caller, so it can't stand in the fixed styles; at 40 the icon is 22.
  const shape = { width: size, height: size, backgroundColor: colors.backgroundTertiary };
  return (
    <View style={[styles.figure, shape]}>
      <Icon name="user" size={size * 0.55} color="textSecondary" />
    </View>
  );
}

const styles = StyleSheet.create({
  figure: { borderRadius: radius.round, alignItems: 'center', justifyContent: 'center' },
});
