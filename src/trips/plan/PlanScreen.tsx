/*
 * Puts the planning screen together around one form, whose text, tags, failure and progress come
 * from `usePlanForm`. The screen itself keeps only two refs and whether the tag sheet is open.
 * Edits go straight to the form, while `begin` replaces the request and `submit` sends it. While a
 * trip is being planned, the field, the chips, the card and the button are disabled.
 */
import { useRef, useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, type TextInput, View } from 'react-native';

import { ConsentSheet } from '@/account/consent/ConsentSheet';
import { useTexts } from '@/core/texts/useTexts';
import { FLOATING_ACTION_FADE_HEIGHT } from '@/core/ui/FloatingActionBackdrop';
import { useRouteParams } from '@/core/ui/routeParams';
import { readingWidth, space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { useTabClearance } from '@/core/ui/useLayout';
import { KeyboardAvoidingView } from '@/platform/keyboard';

import { ExamplePromptChips } from './ExamplePromptChips';
import { TagSheet } from './focusTags/TagSheet';
import { NUVI_FLOW_ACTIVITY } from './nuvi/activity';
import { NuviStatusCard } from './nuvi/NuviStatusCard';
import { nuviTexts } from './nuvi/nuviTexts';
import { PersonalizeCard } from './PersonalizeCard';
import { PlanButton } from './PlanButton';
import { PlanHero } from './PlanHero';
import { PlannerNotice } from './PlannerNotice';
import { RequestField } from './RequestField';
import { usePlanForm } from './usePlanForm';

/** Describe a trip in words, and have it planned. */
export function PlanScreen() {
  const form = usePlanForm(useRouteParams<'query'>().query);
  const { planning } = form;
  const t = useTexts(nuviTexts);
  const { colors } = useColors();
  const field = useRef<TextInput>(null);
  const scroll = useRef<ScrollView>(null);
  const [choosing, setChoosing] = useState(false);
  // Room below the last content, so that it can be scrolled clear of the floating button and its
  // fade.
  const bottom = useTabClearance(FLOATING_ACTION_FADE_HEIGHT + space.xxl);

  // Serves the example chips with their text and the clear button with an empty one. Starting over
  // also drops the last failure, which plain typing does not. Focus waits a frame, so that the new
  // text can be rendered first.
  function begin(text: string): void {
    form.startOver(text);
    requestAnimationFrame(() => field.current?.focus());
  }

  // Shared by the button and the notice's retry, so a retry sends what the field holds now, not
  // the text that failed. The scroll to the top brings the status card or the notice, both just
  // below the field, into view.
  function submit(): void {
    Keyboard.dismiss();
    scroll.current?.scrollTo({ y: 0 });
    form.submit();
  }

  // `handled` lets a chip or card take a tap while the keyboard is open, where the tap would
  // otherwise only close it. The button and the sheets stand outside the `ScrollView` and so do
  // not scroll away.
  return (
    <KeyboardAvoidingView
      behavior="padding"
      style={[styles.screen, { backgroundColor: colors.background }]}
    >
      <ScrollView
        ref={scroll}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{ paddingBottom: bottom }}
      >
        <PlanHero />
        <View style={styles.column}>
          <RequestField
            ref={field}
            value={form.query}
            onChange={form.setQuery}
            onClear={() => begin('')}
            disabled={planning}
          />
          {planning && (
            <NuviStatusCard
              activity={NUVI_FLOW_ACTIVITY.plan}
              line={t('nuvi_plan.line_planning')}
              sub={t(form.slow ? 'nuvi_plan.sub_slow' : 'nuvi_plan.sub_planning')}
            />
          )}
          {form.failure && <PlannerNotice failure={form.failure} onRetry={submit} />}
          <View style={styles.options}>
            <ExamplePromptChips onSelect={begin} disabled={planning} />
            <PersonalizeCard
              tags={form.focusTags}
              disabled={planning}
              onPress={() => setChoosing(true)}
            />
          </View>
        </View>
      </ScrollView>
      <PlanButton planning={planning} onPress={submit} />
      <TagSheet
        visible={choosing}
        onClose={() => setChoosing(false)}
        selected={form.focusTags}
        onChange={form.setFocusTags}
      />
      <ConsentSheet consent={form.consent} />
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  column: {
    width: '100%',
    maxWidth: readingWidth,
    alignSelf: 'center',
    paddingHorizontal: space.l,
    gap: space.l,
  },
  options: { gap: space.xl, paddingTop: space.s },
});
