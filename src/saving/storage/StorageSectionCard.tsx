/*
 * Draws one kind of downloads as a titled group, with a row for each item and its way to be
 * removed. The removal itself runs elsewhere: a row only calls `onRemove` and reads from
 * `deleting` what is going on. That one value is shared by all rows, so a removal anywhere blocks
 * the buttons everywhere.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import type { StorageItem, StorageSection } from './storage.types';
import {
  storageItemDetail,
  storageItemSize,
  storageItemTitle,
  storageSectionTitle,
} from './storageCopy';
import { storageTexts } from './storageTexts';
import { EVERYTHING } from './useStorage';

/**
 * `deleting` holds the id of the item that is being removed, `EVERYTHING` when all are, or null
 * when none is.
 */
type Actions = { deleting: string | null; onRemove: (item: StorageItem) => void };

/** One kind of downloads. */
export function StorageSectionCard({ section, ...actions }: { section: StorageSection } & Actions) {
  const { kind, items, bytes } = section;
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Text heading weight="bold" style={styles.words}>
          {storageSectionTitle(kind)}
        </Text>
        <Text size="small" color="textSecondary">
          {formatDownloadBytes(bytes)}
        </Text>
      </View>
      <RowGroup>
        {items.map((item) => (
          <StorageRow key={item.id} item={item} {...actions} />
        ))}
      </RowGroup>
    </View>
  );
}

/**
 * The row has two parts side by side, so that pressing the text opens the trip and pressing the
 * bin removes it.
 */
function StorageRow({ item, deleting, onRemove }: { item: StorageItem } & Actions) {
  const t = useTexts(storageTexts);
  const { colors } = useColors();
  const name = storageItemTitle(item);
  // Only trips have a screen of their own, and not each of them has a path. Without one the row
  // gets no press handler and doesn't look as if it opens.
  const path = item.kind === 'trip' ? item.path : undefined;
  // When everything is deleted, busy items are left out, so they show no spinner. With "a" idle
  // and "b" busy, only "a" spins.
  const isGoing = deleting === item.id || (deleting === EVERYTHING && !item.busy);
  // The action box holds a spinner, a bin or nothing: a busy item has neither. While another item
  // is being removed the bin stays in view but is disabled.
  return (
    <View style={styles.row} testID={`storage-${item.id}`}>
      <View style={styles.words}>
        <Row
          title={name}
          text={storageItemDetail(item)}
          textLines={2}
          value={storageItemSize(item)}
          opens={!!path}
          onPress={path && (() => void pushOnce(path))}
        />
      </View>
      <View style={styles.action}>
        {isGoing && <ActivityIndicator color={colors.primary} />}
        {!isGoing && !item.busy && (
          <IconButton
            icon="trash"
            size={20}
            color="textSecondary"
            label={t('storage_downloads.delete_label', { name })}
            disabled={!!deleting}
            onPress={() => onRemove(item)}
          />
        )}
      </View>
    </View>
  );
}

/**
 * `action` has a fixed size, so the text keeps its width when the bin gives way to the spinner or
 * is absent.
 */
const styles = StyleSheet.create({
  section: { gap: space.s },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.s },
  words: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', paddingEnd: space.xs },
  action: { width: touch, height: touch, alignItems: 'center', justifyContent: 'center' },
});
