import type { Ref } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { pushOnce } from '@/core/ui/pushOnce';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import type { RejectionHelp } from '@/records/draft';
import { openPlaceSheet } from '@/trips/edits/placeSheet';
import { buildDayNavigationUrl } from '@/trips/facts/dayNavigation';

import { ModifyStatusCard } from '../assistant/ModifyStatusCard';
import { NuviCard } from '../assistant/NuviCard';
import { useTripBasicsEditor } from '../basics/useTripBasicsEditor';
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
  const { phase, draft, days, marks, lastRun, rejection, notes, typed, preference } = page;
  const basics = useTripBasicsEditor({
    trip: preference ?? page.trip,
    onTripUpdate: (_, changed) => page.editor.takeBasics(changed),
  });
  if (phase)
    return (
      <View ref={cardRef} collapsable={false} onLayout={onLayout} style={styles.cards}>
        <NuviCard
          phase={phase}
          line={line}
          rows={nuviRows(draft, days)}
          dayStates={marks.finishing}
          onOpenDay={onOpenDay}
        />
        {phase === 'done' && !!draft?.rejection_reason && (
          <ModifyStatusCard detail={draft.rejection_reason} />
        )}
      </View>
    );
  const isRefused = draft?.status === 'rejected' && lastRun === 'rejected';
  // Not every planner says what helps.
  const help: RejectionHelp | null =
    rejection?.help === undefined ? { kind: 'new_trip' } : rejection.help;
  const wishes = [typed.trip, newTripQueryFromNotes(notes.list)];
  const mayReword = !rejection?.help;
  function goOn(): void {
    if (help?.kind === 'travelers') return basics.openTravelers();
    if (help?.kind === 'new_trip') {
      const refusal = { help, refused: rejection?.query, wishes };
      const query = newTripQuery(refusal, preference, locale);
      const tags = preference?.focus_tags?.join();
      return router.push({ pathname: '/plan', params: { query, tags } });
    }
    if (help?.kind !== 'stay') return;
    openPlaceSheet(help.day_id, { kind: 'new', mode: 'hotel' });
    void pushOnce(buildDayNavigationUrl({ ...page.trip, type: 'user_trip' }, help.day_id));
  }
  return (
    <>
      {isRefused && (
        <View ref={cardRef}>
          <ModifyStatusCard
            detail={rejection?.reason}
            field={mayReword && typed.trip.trim() ? t('modify.hero_title') : ''}
            hasNotes={mayReword && notes.count > 0}
            help={help?.kind}
            onHelp={goOn}
          />
        </View>
      )}
      {basics.sheets}
    </>
  );
}

const styles = StyleSheet.create({ cards: { gap: space.m } });
