/*
 * Puts the poster page together for a signed-in user. The chosen day decides the scope, the scope
 * the desk, and the desk's store supplies the state. All of this is bundled into one page object
 * that the column or the split view and the sheets share. Children change the page through
 * chooseDay and open, and the posters through the desk.
 */
import { useFocusEffect } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { startPageTutorial, usePageTutorial } from '@/core/tutorials/pageTutorial';
import { seenTutorials } from '@/core/tutorials/seenTutorials';
import { TutorialHelpButton } from '@/core/tutorials/TutorialHelpButton';
import { useStore } from '@/core/tools/useStore';
import { TABLET_MAX_CONTENT_WIDTH } from '@/core/ui/layout';
import { Screen } from '@/core/ui/Screen';
import { SheetsBeside } from '@/core/ui/sheetsBeside';
import { useFoldSplit } from '@/core/ui/useLayout';
import { useNetworkState } from '@/core/ui/useNetworkState';
import type { Position } from '@/trips/facts/position';

import { PosterColumn } from './PosterColumn';
import { posterDeskOf } from './posterDesks';
import { posterDoorTexts } from './posterDoorTexts';
import type { PosterDay, PosterPage, PosterSheet } from './posterPage.types';
import { PosterSheets } from './PosterSheets';
import { PosterSplitView } from './PosterSplitView';
import { posterTutorial } from './posterTutorial';

interface Props {
  userId: number;
  tripId: number;
  firstDay: number | null;
  trip: { name: string; way: readonly Position[]; days: readonly PosterDay[] };
}

export function PosterPageView({ userId, tripId, firstDay, trip }: Props) {
  const t = useTexts(posterDoorTexts);
  const { isSplit } = useFoldSplit();
  // firstDay counts on the first render alone; after that the day belongs to this state.
  const [dayId, chooseDay] = useState(firstDay);
  const [sheet, open] = useState<PosterSheet | null>(null);
  // A save that ends late closes its own sheet, and not the one that is written in by then.
  const close = () => open((now) => (now === sheet ? null : now));
  // No day means the whole trip: day 12 gives kind 'udi' with id 12, null gives 'utp' with the
  // trip's id.
  const scope = {
    ...(dayId ? { kind: 'udi' as const, id: dayId } : { kind: 'utp' as const, id: tripId }),
    userId,
    tripId,
  };
  const desk = posterDeskOf(scope);
  const state = useStore(desk.store);
  const { watch } = desk;
  // useFocusEffect starts over whenever it is handed a different function, so watch is passed as
  // it is. An inline arrow here would restart it on every render.
  useFocusEffect(watch);
  const { online } = useNetworkState();
  // An effect event reads the latest state without being a dependency. The effect below thus runs
  // on mount and when the connection changes, and a failed load doesn't set off the next one by
  // itself.
  const readMissing = useEffectEvent(() => {
    if (online && !state.heard && !state.isLoading) void desk.reload();
  });
  useEffect(() => readMissing(), [online]);
  const hasPosters = state.posters.length > 0;
  // Waits for the backend's word, since an empty list before that doesn't mean that there are no
  // posters. An open sheet holds the tutorial back as well.
  usePageTutorial(posterTutorial, state.heard && !hasPosters && !sheet);
  // Who has posters knows the page, also where a day has none yet.
  useEffect(() => {
    if (hasPosters) void seenTutorials.add(posterTutorial.key);
  }, [hasPosters]);

  // way follows the scope: the chosen day's own points, or the trip's. A day that isn't among
  // trip.days gives an empty way and not that of the trip.
  const page: PosterPage = {
    scope,
    desk,
    state,
    days: trip.days,
    tripName: trip.name,
    dayId,
    chooseDay,
    open,
    way: (dayId ? trip.days.find(({ id }) => id === dayId) : trip)?.way ?? [],
  };
  return (
    <Screen
      back
      title={t('trip_summary_generator.page_title')}
      subtitle={trip.name}
      refresh={isSplit ? undefined : desk.reload}
      scroll={!isSplit}
      padded={!isSplit}
      overTab={!isSplit}
      maxWidth={isSplit ? TABLET_MAX_CONTENT_WIDTH : undefined}
      actions={<TutorialHelpButton onPress={() => void startPageTutorial(posterTutorial)} />}
      testID="trip-summary-generator"
    >
      {isSplit ? <PosterSplitView page={page} /> : <PosterColumn page={page} />}
      <SheetsBeside value>
        <PosterSheets page={page} sheet={sheet} onClose={close} />
      </SheetsBeside>
    </Screen>
  );
}
