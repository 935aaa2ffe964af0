import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Picture } from '@/platform/pictures/pictures';

import { TRAVELLER_HEIGHT } from './stageFrame';

interface Props {
  /** Of the means of transport, as far as it is known. */
  icon: string | null;
  /** The picture that rides along. */
  avatar?: string | null;
}

/** Who travels through the film, and by what. */
export function Traveller({ icon, avatar }: Props) {
  const [failed, setFailed] = useState<string | null>(null);
  return (
    <View aria-hidden style={styles.column}>
      {avatar && avatar !== failed && (
        <Picture
          key={avatar}
          uri={avatar}
          alt=""
          transition={0}
          style={styles.avatar}
          onError={() => setFailed(avatar)}
        />
      )}
      <Text allowFontScaling={false} style={styles.icon}>
        {icon}
      </Text>
    </View>
  );
}

const AVATAR = 45;

const styles = StyleSheet.create({
  column: { width: 50, height: TRAVELLER_HEIGHT, alignItems: 'center', justifyContent: 'flex-end' },
  avatar: {
    width: AVATAR,
    height: AVATAR,
    borderRadius: AVATAR / 2,
    borderWidth: 2,
    borderColor: '#FFFFFF',
    marginBottom: -10,
    boxShadow: '0px 2px 5px rgba(0, 0, 0, 0.3)',
  },
  /** The picture of a letter ends above the foot of its line. */
  icon: { fontSize: 28, lineHeight: 34, marginBottom: -6 },
});
