/*
 * Draws a round face from a person's picture address, and falls back to initials on a coloured
 * disc when there is no address or the picture fails to load. `getAvatarUrl` picks the address by
 * size, and the component remembers the one that failed to decide between the two. Both forms
 * share the same circle.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '../texts/commonTexts';
import { useTexts } from '../texts/useTexts';
import { Picture } from '@/platform/pictures/pictures';

import { generateUserInitials } from './initials';
import { Text } from './Text';

interface Person {
  full_name?: string | null;
  avatar_url?: string | null;
  avatar_thumbnail_url?: string | null;
}

/**
 * Fixed instead of taken from the theme, as is the white ink on it, so the two contrast alike in
 * light and dark mode.
 */
const FILL = '#0066cc';
/** From this size on a thumbnail looks coarse. */
const LARGE = 80;

/**
 * At 32 the thumbnail wins, and the full picture steps in if there is none. At 80 the comparison
 * is already false, so only the full picture counts. Empty addresses are passed over like missing
 * ones.
 */
export const getAvatarUrl = (user: Person | null | undefined, size: number): string | null =>
  (size < LARGE && user?.avatar_thumbnail_url) || user?.avatar_url || null;

type Props = { user: Person | null | undefined; size?: number };

/** A person's picture, or their initials. */
export function Avatar({ user, size = 32 }: Props) {
  const t = useTexts(commonTexts);
  // Keeps the failed address, not a mere yes or no: when the person or their picture changes, the
  // new address differs from it and gets its own try.
  const [failed, setFailed] = useState<string | null>(null);
  const address = getAvatarUrl(user, size);
  // Half the size as radius makes a circle: 32 gives 16. The initials scale along, at 12.8 in a
  // line of 19.2, but never below 10: a size of 20 would give 8. They ignore the phone's font
  // scaling, since the circle doesn't grow with it.
  const round = { width: size, height: size, borderRadius: size / 2 };
  return (
    <View aria-hidden>
      {address && address !== failed ? (
        <Picture
          uri={address}
          alt=""
          style={[styles.face, styles.ring, round]}
          onError={() => setFailed(address)}
        />
      ) : (
        <View style={[styles.face, styles.initials, round]}>
          <Text
            weight="medium"
            align="center"
            allowFontScaling={false}
            style={[styles.ink, { fontSize: Math.max(10, size * 0.4), lineHeight: size * 0.6 }]}
          >
            {generateUserInitials(user?.full_name, t('common.me'))}
          </Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  face: { boxShadow: '0px 1px 4px rgba(0, 0, 0, 0.18)' },
  ring: { borderWidth: 1, borderColor: 'rgba(255, 255, 255, 0.4)' },
  initials: { alignItems: 'center', justifyContent: 'center', backgroundColor: FILL },
  ink: { color: '#ffffff' },
});
