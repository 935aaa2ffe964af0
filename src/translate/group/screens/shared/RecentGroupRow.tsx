import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { Row } from '@/core/ui/Row';

import { groupTexts } from '../groupTexts';

type Props = {
  name?: string;
  code?: string;
  disabled?: boolean;
  onPress: () => void;
  onRemove: () => void;
};

/** A group of before: one press opens it again, another forgets it. */
export function RecentGroupRow({ name, code, disabled, onPress, onRemove }: Props) {
  const t = useTexts(groupTexts);
  return (
    <View style={styles.row}>
      <View style={styles.open}>
        <Row
          opens
          icon="history"
          title={name || t('group_translate.recent_group_unnamed')}
          text={code}
          textLines={1}
          disabled={disabled}
          onPress={onPress}
        />
      </View>
      <IconButton
        icon="close"
        size={18}
        color="textSecondary"
        label={t('group_translate.recent_remove')}
        onPress={onRemove}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  open: { flex: 1 },
});
