import type { Ref } from 'react';
import { View, type ViewProps } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { router } from '@/core/ui/router';

import { ModifyStatusCard } from '../assistant/ModifyStatusCard';
import { NuviCard } from '../assistant/NuviCard';
import { nuviRows } from '../draft/nuviReport';
import { newTripQueryFromNotes } from '../notes/pendingNotes';
import { modifyTripTexts } from './modifyTripTexts';
import { newTripQuery } from './newTripQuery';
import type { ModifyTrip } from './useModifyTrip';

type Props = {
  page: ModifyTrip;
  line: string;
  onOpenDay: (day: number) => void;
  onLayout: ViewProps['onLayout'];
  cardRef: Ref<View>;
};

/** The assistant at work, its report, or its refusal. */
export function ModifyStatus({ page, line, onOpenDay, onLayout, cardRef }: Props) {
  const t = useTexts(modifyTripTexts);
  const locale = useLocale();
  const { phase, draft, days, marks, lastRun, rejection, notes, typed } = page;
  if (phase)
    return (
      <View ref={cardRef} collapsable={false} onLayout={onLayout}>
        <NuviCard
          phase={phase}
          line={line}
          rows={nuviRows(draft, days)}
          dayStates={marks.finishing}
          onOpenDay={onOpenDay}
        />
      </View>
    );
  if (draft?.status !== 'rejected' || lastRun !== 'rejected') return null;
  const wishes = [typed.trip.trim(), newTripQueryFromNotes(notes.list)].filter(Boolean);
  const wish = wishes.join('\n') || rejection?.query || '';
  const query = newTripQuery(wish, page.preference, locale);
  return (
    <View ref={cardRef}>
      <ModifyStatusCard
        detail={rejection?.reason}
        field={typed.trip.trim() && t('modify.hero_title')}
        hasNotes={notes.count > 0}
        onPlanNewTrip={() => router.push({ pathname: '/plan', params: { query } })}
      />
    </View>
  );
}
