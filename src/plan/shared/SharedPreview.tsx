import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon, type IconName } from '@/core/ui/Icon';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { PickedFile } from '@/platform/files/filePicker.types';
import { Picture } from '@/platform/pictures/pictures';

import type { ProcessedShareIntent } from './processShareIntent';
import { sharedTexts } from './sharedTexts';

type Props = {
  content: ProcessedShareIntent;
  link: string | null;
  files: readonly PickedFile[];
};

/** What the trip will be made of. */
export function SharedPreview({ content, link, files }: Props) {
  const t = useTexts(sharedTexts);
  const { type, text, metadata } = content;
  if (link)
    return (
      <RowGroup>
        <Row
          icon="link"
          title={metadata?.title || metadata?.domain || link}
          text={link}
          textLines={2}
        />
      </RowGroup>
    );
  if (type === 'file')
    return (
      <RowGroup title={t('share.shared_file')}>
        {files.map(({ uri, name }) => (
          <Row key={uri} icon="document" title={name ?? ''} />
        ))}
      </RowGroup>
    );
  if (type === 'text')
    return (
      <View style={styles.part}>
        <Label icon="document" text={t('share.shared_text')} />
        <Text numberOfLines={8}>{text}</Text>
      </View>
    );
  const isOne = files.length === 1;
  return (
    <View style={styles.part}>
      <Label
        icon="images"
        text={isOne ? t('share.shared_image') : t('share.shared_images', { count: files.length })}
      />
      <View style={styles.photos}>
        {files.map(({ uri, name }) => (
          <Picture key={uri} uri={uri} alt={name ?? ''} style={isOne ? styles.one : styles.some} />
        ))}
      </View>
    </View>
  );
}

function Label({ icon, text }: { icon: IconName; text: string }) {
  return (
    <View style={styles.label}>
      <Icon name={icon} size={20} color="primary" />
      <Text weight="medium">{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  part: { gap: space.m },
  label: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  photos: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  one: { width: '100%', height: 160, borderRadius: radius.m },
  some: { width: '31%', aspectRatio: 1, borderRadius: radius.s },
});
