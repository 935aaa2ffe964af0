import { useEffect, useEffectEvent, useRef } from 'react';
import {
  Keyboard,
  ScrollView,
  StyleSheet,
  type TextInput,
  useWindowDimensions,
  View,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { ConsentSheet } from '@/account/consent/ConsentSheet';
import { useTexts } from '@/core/texts/useTexts';
import { TutorialTarget } from '@/core/tutorials/tutorialTargets';
import { FLOATING_ACTION_FADE_HEIGHT } from '@/core/ui/FloatingActionBackdrop';
import { TABLET_MAX_CONTENT_WIDTH } from '@/core/ui/layout';
import { useRouteParams } from '@/core/ui/routeParams';
import { readingWidth, space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { useKeyboardShown } from '@/core/ui/useKeyboardShown';
import { useSplitView, useTabClearance } from '@/core/ui/useLayout';
import { KeyboardAvoidingView } from '@/platform/screen/keyboard';

import { ExamplePromptChips } from './ExamplePromptChips';
import { GuideNotice } from './GuideNotice';
import { NUVI_FLOW_ACTIVITY } from './nuvi/activity';
import { NuviStatusCard } from './nuvi/NuviStatusCard';
import { nuviTexts } from './nuvi/nuviTexts';
import { PlanButton } from './PlanButton';
import { PlanHero } from './PlanHero';
import { isAboutRequest } from './plannerFailure';
import { PlannerNotice } from './PlannerNotice';
import { PlanOptions } from './PlanOptions';
import { RequestField } from './RequestField';
import { usePlanForm } from './usePlanForm';

/** In a lower window the keyboard leaves no room for the picture and the request. */
const ROOM_FOR_ALL = 780;
/** Nor is a card seen there below the picture and the request, all the less with enlarged text. */
const ROOM_FOR_CARD = 620;

/** Describe a trip in words, and have it planned. */
export function PlanScreen() {
  const { query, tags, retry } = useRouteParams<'query' | 'tags' | 'retry'>();
  const form = usePlanForm(query, tags);
  const { planning, failure } = form;
  const t = useTexts(nuviTexts);
  const { colors } = useColors();
  const { isSplitView } = useSplitView();
  const { height, fontScale } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  const field = useRef<TextInput>(null);
  const scroll = useRef<ScrollView>(null);
  const formTop = useRef(0);
  const bottom = useTabClearance(FLOATING_ACTION_FADE_HEIGHT + space.xxl);
  const maxWidth = isSplitView ? TABLET_MAX_CONTENT_WIDTH : readingWidth;

  const isLow = height / fontScale < ROOM_FOR_CARD;
  const isTight = useKeyboardShown() && height < ROOM_FOR_ALL;
  const toForm = () => scroll.current?.scrollTo({ y: formTop.current - top - space.l });
  const showForm = useEffectEvent(toForm);
  useEffect(() => {
    if (failure && isAboutRequest(failure)) field.current?.focus();
    if (failure && isLow) showForm();
  }, [failure, isLow]);
  useEffect(() => {
    if (isTight) showForm();
  }, [isTight, top]);

  /** A tutorial's card needs room beside the request. */
  function showRequest() {
    const toTop = () => scroll.current?.scrollTo({ y: 0, animated: false });
    if (height < ROOM_FOR_ALL) toForm();
    else toTop();
    return toTop;
  }

  function begin(text: string): void {
    form.startOver(text);
    requestAnimationFrame(() => field.current?.focus());
  }

  function submit(): void {
    Keyboard.dismiss();
    scroll.current?.scrollTo({ y: isLow ? formTop.current - top - space.l : 0 });
    form.submit();
  }

  const notice = failure && (
    // An import is not what stands in the field.
    <PlannerNotice failure={failure} onRetry={failure.kind === 'import' ? undefined : submit} />
  );
  return (
    <KeyboardAvoidingView
      behavior="padding"
      style={[styles.screen, { backgroundColor: colors.background }]}
    >
      {/* What floats over its foot rises with the keyboard, which the padding around it makes room for. */}
      <View style={styles.screen}>
        <ScrollView
          ref={scroll}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ paddingBottom: bottom }}
        >
          <PlanHero maxWidth={maxWidth} sailing={planning} />
          <View
            style={[styles.page, { maxWidth }, isSplitView && styles.split]}
            onLayout={({ nativeEvent }) => {
              formTop.current = nativeEvent.layout.y;
            }}
          >
            <View style={[styles.column, isSplitView && styles.half]}>
              {isLow && notice}
              <TutorialTarget name="planInput" reveal={showRequest}>
                <RequestField
                  ref={field}
                  value={form.query}
                  onChange={form.setQuery}
                  onClear={() => begin('')}
                  disabled={planning}
                />
              </TutorialTarget>
              {planning && (
                <NuviStatusCard
                  activity={NUVI_FLOW_ACTIVITY.plan}
                  line={t('nuvi_plan.line_planning')}
                  sub={t(form.slow ? 'nuvi_plan.sub_slow' : 'nuvi_plan.sub_planning')}
                />
              )}
              {planning && !!form.withoutGuide.length && <GuideNotice places={form.withoutGuide} />}
              {!isLow && notice}
              <ExamplePromptChips offered={form.offered} onSelect={begin} disabled={planning} />
            </View>
            <View style={[styles.column, isSplitView && styles.half]}>
              <PlanOptions form={form} roomy={isSplitView} retry={retry} />
            </View>
          </View>
        </ScrollView>
        <PlanButton planning={planning} onPress={submit} maxWidth={maxWidth} />
      </View>
      <ConsentSheet consent={form.consent} />
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  page: { width: '100%', alignSelf: 'center', paddingHorizontal: space.l, gap: space.xl },
  /** The request stands at the end, above its button; it is read and reached first. */
  split: { flexDirection: 'row-reverse', alignItems: 'flex-start' },
  column: { gap: space.l },
  half: { flex: 1, minWidth: 0 },
});
