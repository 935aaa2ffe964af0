import { useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import { RowGroup } from '@/core/ui/RowGroup';

import { formatManualCode, type JoinPayload } from '../../protocol/joinPayload';
import { loadRecentGroups, type RecentGroup, removeRecentGroup } from '../../service/groupRecords';
import { RecentGroupRow } from '../shared/RecentGroupRow';
import { joinTexts } from './joinTexts';

/** The groups that this phone was in, to join again with one press. Nothing when there are none. */
export function RecentGroupsList({ onJoin }: { onJoin: (payload: JoinPayload) => void }) {
  const t = useTexts(joinTexts);
  const [groups, setGroups] = useState<RecentGroup[]>([]);
  useFocusEffect(
    useCallback(
      () =>
        whileCurrent((isHere) => {
          void loadRecentGroups().then((found) => isHere() && setGroups(found));
        }),
      [],
    ),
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
          <RecentGroupRow
            key={code}
            name={one.payload.name}
            code={code}
            onPress={() => onJoin(one.payload)}
            onRemove={() => remove(one)}
          />
        );
      })}
    </RowGroup>
  );
}
