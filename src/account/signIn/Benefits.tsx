/*
 * Shows a short heading and a ticked line for each entry of SIGN_IN_BENEFITS, in the order of that
 * list. The words come from the sign-in texts.
 */
import { StyleSheet, View } from 'react-native';

import { SIGN_IN_BENEFITS } from '@/core/session/signInReasons';
import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { signInTexts } from './signInTexts';

export function Benefits() {
  // An entry serves both as React key and as the end of a text key, so it must be unique and have
  // its own text under `signIn.benefit.`.
  const t = useTexts(signInTexts);
  return (
    <View style={styles.list} testID="signin-benefits">
      <Text size="small" weight="medium">
        {t('signIn.you_get')}
      </Text>
      {SIGN_IN_BENEFITS.map((benefit) => (
        <View key={benefit} style={styles.row} testID="signin-benefit">
          <Icon name="check" size={18} color="primary" strokeWidth={2.5} />
          <Text size="small" color="textSecondary" style={styles.words}>
            {t(`signIn.benefit.${benefit}`)}
          </Text>
        </View>
      ))}
    </View>
  );
}

/**
 * `flex: 1` makes long words wrap beside the tick instead of running out of the row.
 */
const styles = StyleSheet.create({
  list: { gap: space.s },
  row: { flexDirection: 'row', gap: space.s },
  words: { flex: 1 },
});
