import { useState } from 'react';

import { useFresh } from '@/core/client/useFresh';
import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';

import { fetchGuideDepartures } from '../departureCalls';
import { NOTHING_WRITTEN } from './draft';
import { GroupCard } from './GroupCard';
import { guideTexts } from './guideTexts';

/** For guides: each of their groups, who has checked in, who needs help, and a word to all. */
export function GuideDeparturesScreen() {
  const t = useTexts(guideTexts);
  const { user } = useAuth();
  const { data: groups, problem, refresh, retry } = useFresh(fetchGuideDepartures, user?.id);
  const [draft, setDraft] = useState(NOTHING_WRITTEN);
  const [writingTo, setWritingTo] = useState<number | null>(null);
  const [checkinsOf, setCheckinsOf] = useState<number | null>(null);
  const agency = groups?.[0]?.agency_name;
  return (
    <Screen
      back
      title={t('agency_guide.title')}
      subtitle={agency ? t('agency_guide.subtitle', { agency }) : undefined}
      refresh={refresh}
      contentStyle={{ gap: space.l }}
    >
      {problem && <ErrorNotice text={problem} onRetry={retry} />}
      {!groups && !problem && <Skeleton height={220} />}
      {groups?.length === 0 && <EmptyState icon="users" text={t('agency_guide.empty')} />}
      {groups?.map((group) => (
        <GroupCard
          key={group.id}
          group={group}
          draft={draft}
          onDraft={setDraft}
          isWriting={writingTo === group.id}
          onWrite={(open) => setWritingTo(open ? group.id : null)}
          showsCheckins={checkinsOf === group.id}
          onCheckins={(open) => setCheckinsOf(open ? group.id : null)}
        />
      ))}
      {!!groups?.length && (
        <Text size="small" color="textSecondary">
          {t('agency_guide.footer')}
        </Text>
      )}
    </Screen>
  );
}
