import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { formatDocumentSize } from '@/papers/documents/formatDocumentSize';

import { type ImportFile, isPhoto, MOST_PHOTOS } from './checkFile';
import { ChosenPhotos } from './ChosenPhotos';
import { fileTexts } from './fileTexts';
import type { FileSource } from './useChosenFiles';

type Props = {
  files: readonly ImportFile[];
  disabled: boolean;
  onChoose: (from: FileSource) => void;
  onChange: (files: readonly ImportFile[]) => void;
};

/** The ways to a file, or what was chosen. */
export function FileTab({ files, disabled, onChoose, onChange }: Props) {
  const t = useTexts(fileTexts);
  const [file] = files;
  if (file && isPhoto(file))
    return (
      <ChosenPhotos
        photos={files}
        disabled={disabled}
        onAdd={() => onChoose('photos')}
        onChange={onChange}
      />
    );
  if (file) return <ChosenDocument file={file} disabled={disabled} onRemove={() => onChange([])} />;
  return (
    <View style={styles.ways}>
      <RowGroup>
        <Row
          icon="document"
          title={t('trip.import_select_file')}
          text={t('trip.import_supported_formats')}
          disabled={disabled}
          onPress={() => onChoose('file')}
        />
        <Row
          icon="images"
          title={t('trip.import_select_photos')}
          text={t('trip.import_multi_photo_hint', { max: MOST_PHOTOS })}
          disabled={disabled}
          onPress={() => onChoose('photos')}
        />
      </RowGroup>
      <Text size="caption" color="textSecondary">
        {t('trip.import_max_size')}
      </Text>
    </View>
  );
}

type DocumentProps = { file: ImportFile; disabled: boolean; onRemove: () => void };

function ChosenDocument({ file: { name, size }, disabled, onRemove }: DocumentProps) {
  const t = useTexts(fileTexts);
  const locale = useLocale();
  const { colors } = useColors();
  return (
    <View
      style={[
        styles.document,
        { backgroundColor: colors.primaryLight, borderColor: colors.primary },
      ]}
    >
      <Icon name="document" size={28} color="primary" />
      <View style={styles.words}>
        <Text tinted weight="medium" numberOfLines={2}>
          {name}
        </Text>
        {!!size && (
          <Text tinted size="small">
            {formatDocumentSize(locale, size)}
          </Text>
        )}
      </View>
      <IconButton
        icon="close"
        label={t('trip.import_remove', { name })}
        disabled={disabled}
        onPress={onRemove}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  ways: { gap: space.s },
  document: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.s,
    paddingStart: space.l,
    paddingEnd: space.xs,
    borderWidth: 1,
    borderRadius: radius.l,
  },
  words: { flex: 1 },
});
