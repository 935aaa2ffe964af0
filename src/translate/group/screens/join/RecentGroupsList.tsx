import { useFresh } from '@/core/client/useFresh';
import { useTexts } from '@/core/texts/useTexts';
import { RowGroup } from '@/core/ui/RowGroup';

import { formatManualCode, type JoinPayload } from '../../protocol/joinPayload';
import { loadRecentGroups, removeRecentGroup } from '../../service/groupRecords';
import { RecentGroupRow } from '../shared/RecentGroupRow';
import { joinTexts } from './joinTexts';

/** The groups that this phone was in, to join again with one press. Nothing when there are none. */
export function RecentGroupsList({ onJoin }: { onJoin: (payload: JoinPayload) => void }) {
  const t = useTexts(joinTexts);
  const { data: groups = [], refresh } = useFresh(loadRecentGroups, null);
  if (!groups.length) return null;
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
            onRemove={() => void removeRecentGroup(one.payload).then(refresh)}
          />
        );
      })}
    </RowGroup>
  );
}
