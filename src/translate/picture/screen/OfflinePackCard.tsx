/*
 * Takes the place of the download card while there is no connection: the photo if one is given, a
 * badge, a warning with a button for typing, and a footnote with the language and the size. It
 * starts no download and doesn't watch the network; ReadingPackCard decides when it is shown.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { Picture } from '@/platform/pictures/pictures';

import { errorTexts } from './errorTexts';

/**
 * language and size are put into the texts as they are, so they must come as a name and as
 * formatted bytes. Without imageUri no photo is drawn, which the caller uses when the same one is
 * on the screen already.
 */
type Props = { language: string; size: string; imageUri?: string; onType: () => void };

/** Without a signal the download has to wait. What is typed is translated all the same. */
export function OfflinePackCard({ language, size, imageUri, onType }: Props) {
  const t = useTexts(errorTexts);
  return (
    <View style={styles.area}>
      {imageUri && <Picture uri={imageUri} alt="" contentFit="contain" style={styles.photo} />}
      <View style={styles.centre}>
        <Badge text={t('picture_translate.no_signal')} />
      </View>
      <Banner
        kind="warning"
        icon="camera"
        title={t('picture_translate.offline_pack_title', { language })}
        text={t('picture_translate.offline_pack_body')}
      >
        <Button
          small
          icon="keyboard"
          title={t('picture_translate.translate_by_typing')}
          onPress={onType}
        />
      </Banner>
      <Text size="small" color="textSecondary" align="center">
        {t('picture_translate.offline_pack_footnote', { language, size })}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  area: { gap: space.m },
  photo: { height: 220, borderRadius: radius.m },
  centre: { alignItems: 'center' },
});
