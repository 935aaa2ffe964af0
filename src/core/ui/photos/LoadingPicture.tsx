import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useTexts } from '../../texts/useTexts';
import { space } from '../scale';
import { Text } from '../Text';
import { useColors } from '../useColors';
import { photoTexts } from './photoTexts';

/** Stands where a large picture is to appear. On the dark ground of the viewer it is white. */
export function LoadingPicture({ isOnDark = false }: { isOnDark?: boolean }) {
  const t = useTexts(photoTexts);
  const { colors } = useColors();
  const white = isOnDark ? '#FFFFFF' : undefined;
  return (
    <View style={styles.words}>
      <ActivityIndicator size="large" color={white ?? colors.primary} />
      <Text size="small" align="center" lightColor={white} darkColor={white}>
        {t('photos.loading')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({ words: { gap: space.s, padding: space.l } });
