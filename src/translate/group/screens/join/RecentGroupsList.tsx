import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import { IconButton } from '@/core/ui/IconButton';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { formatManualCode, type JoinPayload } from '../../protocol/joinPayload';
import { loadRecentGroups, type RecentGroup, removeRecentGroup } from '../../service/groupRecords';
import { groupTexts } from '../groupTexts';
import { joinTexts } from './joinTexts';

/** The groups that this phone was in, to join again with one press. Nothing when there are none. */
export function RecentGroupsList({ onJoin }: { onJoin: (payload: JoinPayload) => void }) {
  const t = useTexts(groupTexts, joinTexts);
  const [groups, setGroups] = useState<RecentGroup[]>([]);
  useEffect(
    () =>
      whileCurrent((isHere) => {
        void loadRecentGroups().then((found) => isHere() && setGroups(found));
      }),
    [],
  );
  if (!groups.length) return null;

  function remove(gone: RecentGroup): void {
    void removeRecentGroup(gone.payload);
    setGroups((now) => now.filter((one) => one !== gone));
  }

  return (
    <RowGroup title={t('group_translate.recent_groups_label')}>
      {groups.map((one) => {
        const code = formatManualCode(one.payload);
        return (
          <View key={code} style={styles.row}>
            <View style={styles.join}>
              <Row
                opens
                icon="history"
                title={one.payload.name || t('group_translate.recent_group_unnamed')}
                text={code}
                textLines={1}
                onPress={() => onJoin(one.payload)}
              />
            </View>
            <IconButton
              icon="close"
              size={18}
              color="textSecondary"
              label={t('group_translate.recent_remove')}
              onPress={() => remove(one)}
            />
          </View>
        );
      })}
    </RowGroup>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  join: { flex: 1 },
});
