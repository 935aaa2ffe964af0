import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { getLocaleByCode } from '@/core/texts/locales';
import { JumpToLatestButton } from '@/core/ui/JumpToLatestButton';
import { revealAnchorSoon, scrollAnchorIntoView } from '@/core/ui/revealInScroll';
import { readingWidth, space } from '@/core/ui/scale';
import { useJumpToLatest } from '@/core/ui/useJumpToLatest';
import { useTabClearance } from '@/core/ui/useLayout';
import { useReduceMotion } from '@/core/ui/useReduceMotion';
import { DISMISS_MODE, KeyboardAwareScrollView } from '@/platform/screen/keyboard';
import { PostPlanFloating } from '@/plan/postPlan/PostPlanFloating';

import { NuviBar } from '../assistant/NuviBar';
import { finishingTexts } from '../draft/finishingTexts';
import { nuviStatusLine } from '../draft/nuviReport';
import type { useDayInView } from '../draft/useDayInView';
import { ItineraryPreview } from '../itinerary/ItineraryPreview';
import { hasNewWish } from '../notes/typedNotes';
import { ModifyActions } from './ModifyActions';
import { ModifyHero } from './ModifyHero';
import { ModifyProblem } from './ModifyProblem';
import { ModifySections } from './ModifySections';
import { ModifyStatus } from './ModifyStatus';
import type { ModifyTrip } from './useModifyTrip';
import { useConversation } from './useConversation';
import { useStickyCard } from './useStickyCard';

type Props = {
  page: ModifyTrip;
  inView: ReturnType<typeof useDayInView>;
  /** There is a map beside the page. */
  hasMap: boolean;
  fromDateCheck: boolean;
};

const DAY_GAP = 20;
const ACTIONS_HEIGHT = 80;

function useStatusLine({ phase, draft, days, marks }: ModifyTrip): string {
  const t = useTexts(finishingTexts);
  const locale = useLocale();
  if (!phase) return '';
  const updatedCount = marks.updated.length;
  const [key, values] = nuviStatusLine({ phase, draft, days, locale, updatedCount });
  return t(key, { ...values, language: getLocaleByCode(locale)?.nativeName ?? locale });
}

/** What to change, how far the assistant is with it, and the days. */
export function ModifyPage({ page, inView, hasMap, fromDateCheck }: Props) {
  const { cards, editor, notes, mode, marks, phase, postPlan, preference } = page;
  const line = useStatusLine(page);
  const still = useReduceMotion();
  const sticky = useStickyCard();
  const bottom = useTabClearance(space.l);
  const scroll = useRef<ScrollView>(null);
  const dayCards = useRef(new Map<number, View | null>());
  const details = useRef<View>(null);
  const status = useRef<View>(null);
  const tray = useRef<View>(null);
  const { height } = useWindowDimensions();
  const talk = useConversation(page.trip, page.following);
  const talkCard = useRef<View>(null);
  const obscuredBottom = bottom + (mode.cta ? ACTIONS_HEIGHT : 0);
  const jump = useJumpToLatest({
    scroll,
    anchor: talkCard,
    enabled: talk.isOpen && talk.messages.length > 0,
    obscuredBottom,
  });
  const [areDetailsOpen, setDetailsOpen] = useState(false);

  const { goal } = cards;
  const goTo = useEffectEvent((position: number) =>
    revealAnchorSoon(
      () => dayCards.current.get(position),
      () => scroll.current,
      DAY_GAP,
      50,
    ),
  );
  useEffect(() => (goal ? goTo(goal.position) : undefined), [goal]);

  // On a small phone it would stand below the window or behind the buttons, and the press would seem
  // to have done nothing.
  const outcome = phase === 'done' || page.lastRun === 'rejected' ? (page.lastRun ?? 'done') : null;
  const showOutcome = useEffectEvent(() => {
    // Who has come for a certain day or with a wish sees that, and a bar speaks for a card that is
    // scrolled away.
    const hasCome = !page.lastRun && (!!goal || hasNewWish(page.typed));
    const isElsewhere = phase === 'done' && (sticky.isAway || hasCome);
    if (isElsewhere) return undefined;
    return revealAnchorSoon(
      () => status.current,
      () => scroll.current,
      DAY_GAP,
    );
  });
  useEffect(() => (outcome ? showOutcome() : undefined), [outcome]);

  /** What was just added would stand behind the buttons as well. */
  const showTray = () =>
    void revealAnchorSoon(
      () => tray.current,
      () => scroll.current,
      height / 2,
    );

  function openDetails(): void {
    setDetailsOpen(true);
    revealAnchorSoon(
      () => details.current,
      () => scroll.current,
      DAY_GAP,
      50,
    );
  }

  const pointAt = (day: number) => cards.pointAt(day, page);
  return (
    <View style={styles.page}>
      {!!phase && sticky.isAway && (
        <NuviBar
          line={line}
          done={phase === 'done'}
          onBack={() =>
            scroll.current?.scrollTo({ y: Math.max(0, sticky.top - 12), animated: !still })
          }
        />
      )}
      <ModifyProblem page={page} />
      <KeyboardAwareScrollView
        ref={scroll as never}
        style={styles.page}
        contentContainerStyle={[styles.content, { paddingBottom: obscuredBottom + space.l }]}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode={DISMISS_MODE}
        // The buttons stand on the keyboard.
        bottomOffset={mode.cta ? ACTIONS_HEIGHT : 0}
        scrollEventThrottle={100}
        {...jump.scrollEvents}
        onLayout={(event) => {
          inView.onViewportLayout(event);
          jump.scrollEvents.onLayout(event);
        }}
        onScroll={(event) => {
          jump.scrollEvents.onScroll(event);
          inView.onScroll(event);
          sticky.onScroll(event);
        }}
      >
        <View>
          <PostPlanFloating state={postPlan} trip={preference} />
          <ModifyHero
            page={page}
            fromDateCheck={fromDateCheck}
            onOpenDay={pointAt}
            onOpenDetails={openDetails}
            onReveal={() => scroll.current?.scrollTo({ y: 0 })}
            onAdded={showTray}
            trayRef={tray}
          />
        </View>
        <ModifyStatus
          page={page}
          line={line}
          onOpenDay={pointAt}
          onLayout={sticky.onCardLayout}
          cardRef={status}
        />
        <View onLayout={inView.onListLayout}>
          <ItineraryPreview
            days={page.days}
            region={preference?.region}
            updatedAt={page.draft?.updated_at}
            expanded={cards.expanded}
            onToggleDay={cards.toggle}
            edits={{ ...editor, editing: !!page.doing }}
            manualEnabled={page.isManualEnabled}
            notes={{
              enabled: mode.notesEnabled && !page.isDimmed,
              locked: page.isLockedForEdits,
              queued: notes.queuedDays,
              add: (day, text) => {
                const shown = page.days.find((one) => one.day === day);
                void notes.addDayNote(day, text, shown?.id);
              },
              remove: (day) => void notes.removeDayNote(day),
              typed: page.typed.days,
              onType: (days) => page.type({ days }),
            }}
            marks={marks}
            pulseDay={cards.pulseDay}
            dimmed={page.isDimmed}
            hideDayMaps={hasMap}
            onDayLayout={inView.onDayLayout}
            dayRef={(position, card) => void dayCards.current.set(position, card)}
            onReveal={(part) => scrollAnchorIntoView(part, scroll.current, 160)}
          />
        </View>
        {page.draft && (
          <ModifySections
            page={page}
            hasMap={hasMap}
            talk={talk}
            talkRef={talkCard}
            onTalkLayout={jump.onAnchorLayout}
            detailsRef={details}
            areDetailsOpen={areDetailsOpen}
            onToggleDetails={() => setDetailsOpen(!areDetailsOpen)}
          />
        )}
      </KeyboardAwareScrollView>
      <ModifyActions page={page} />
      <JumpToLatestButton
        visible={jump.visible}
        bottom={obscuredBottom + space.s}
        onPress={jump.jump}
        testID="modify-jump-to-latest"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: {
    width: '100%',
    maxWidth: readingWidth + 2 * space.l,
    alignSelf: 'center',
    gap: space.xl,
    padding: space.l,
  },
});
