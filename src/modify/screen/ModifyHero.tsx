import type { Ref } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { TutorialTarget } from '@/core/tutorials/tutorialTargets';
import { Banner } from '@/core/ui/Banner';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { NUVI } from '@/plan/nuvi/activity';
import { postPlanTexts } from '@/plan/postPlan/postPlanTexts';
import { formatPlanDates } from '@/trips/words/formatCompactDateRange';

import { ModifyNoteInput } from '../assistant/ModifyNoteInput';
import { CRUISE_NOTE_CHIPS, TRIP_NOTE_CHIPS } from '../assistant/noteChips';
import { RequestTray } from '../assistant/RequestTray';
import { hasNightAboard } from '../draft/draftDays';
import { modifyTripTexts } from './modifyTripTexts';
import type { ModifyTrip } from './useModifyTrip';

type Props = {
  page: ModifyTrip;
  fromDateCheck: boolean;
  onOpenDay: (day: number) => void;
  onOpenDetails: () => void;
  onReveal: () => void;
  /** A wish has joined those in the tray. */
  onAdded: () => void;
  trayRef: Ref<View>;
};

/** Where the traveller says what to change, and what waits to be sent. */
export function ModifyHero({ page, fromDateCheck, onOpenDay, trayRef, ...on }: Props) {
  const t = useTexts(modifyTripTexts, postPlanTexts);
  const locale = useLocale();
  const { preference, draft, days, mode, notes, isDimmed } = page;
  const hint = hintOf(page);
  return (
    <View style={styles.hero}>
      <View style={styles.words}>
        <Text heading size="large" weight="bold">
          {t('modify.hero_title')}
        </Text>
        <Text color="textSecondary">{t('modify.hero_subtitle')}</Text>
        {draft && <DetailsHint onPress={on.onOpenDetails} />}
      </View>
      {fromDateCheck && preference?.from_date && notes.count > 0 && (
        <Banner
          kind="warning"
          icon="calendar"
          title={t('modify.from_date_check_lead', { dates: formatPlanDates(preference, locale) })}
          text={t('modify.from_date_check_body')}
        />
      )}
      <TutorialTarget name="modify.planChange" reveal={on.onReveal}>
        <ModifyNoteInput
          variant="hero"
          value={page.typed.trip}
          onChangeText={(trip) => page.type({ trip })}
          onSubmit={(note) => {
            page.addTripNote(note);
            on.onAdded();
          }}
          placeholder={t('modify.hero_placeholder')}
          chips={TRIP_NOTE_CHIPS}
          extraChips={hasNightAboard(days) ? CRUISE_NOTE_CHIPS : null}
          disabled={!mode.notesEnabled || isDimmed}
          locked={page.isLockedForEdits}
          folded={!!page.phase || page.lastRun === 'rejected'}
        />
      </TutorialTarget>
      {hint && (
        <View style={styles.hint}>
          <Icon name="lock" size={16} color="textSecondary" />
          <Text size="small" color="textSecondary" style={styles.fill}>
            {t(hint, { name: NUVI })}
          </Text>
        </View>
      )}
      {notes.count > 0 && (
        <View ref={trayRef} collapsable={false}>
          <RequestTray
            items={notes.list}
            onRemove={({ dayNumber }) =>
              void (dayNumber === undefined
                ? notes.removeTripNote()
                : notes.removeDayNote(dayNumber))
            }
            onPressDay={onOpenDay}
            disabled={isDimmed || page.isLocked}
          />
        </View>
      )}
    </View>
  );
}

/** Why something on the screen can't be used just now. */
function hintOf({ isLocked, mode }: ModifyTrip) {
  if (isLocked) return 'post_plan.locked_hint';
  if (mode.hint === 'notes_locked') return 'modify.hint_notes_locked';
  if (!mode.hint) return null;
  return mode.mode === 'queued'
    ? 'modify.hint_manual_locked_queued'
    : 'modify.hint_manual_locked_ai';
}

/** Stands for the link, so that each language has it at its own place in the sentence. */
const LINK = '\u2063';

function DetailsHint({ onPress }: { onPress: () => void }) {
  const t = useTexts(modifyTripTexts);
  const [before, after = ''] = t('modify.trip_details_hint', { section: LINK }).split(LINK);
  return (
    <Text size="small" color="textSecondary" accessibilityRole="link" onPress={onPress}>
      {before}
      <Text size="small" color="link" style={styles.link}>
        {t('modify.trip_details')}
      </Text>
      {after}
    </Text>
  );
}

const styles = StyleSheet.create({
  hero: { gap: space.l },
  words: { gap: space.s },
  hint: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  fill: { flex: 1 },
  link: { textDecorationLine: 'underline' },
});
