import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTexts } from '@/core/texts/useTexts';
import { TutorialTarget } from '@/core/tutorials/tutorialTargets';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { TRIP_SUMMARY_VARIANTS, type TripSummaryVariant } from '@/records/tripSummary';

import { ComposePanel } from './ComposePanel';
import type { PosterPage } from './posterPage.types';
import { PosterPicture } from './PosterPicture';
import { PosterPreview } from './PosterPreview';
import { PosterProblem } from './PosterProblem';
import { finishedImage, posterFor, VARIANT_TITLE_KEYS } from './posterRules';
import { posterTexts } from './posterTexts';
import { ReadyPanel } from './ReadyPanel';
import { ScopeChips } from './ScopeChips';

/** One poster at a time, with all that can be done with it at its side. */
export function PosterSplitView({ page }: { page: PosterPage }) {
  const t = useTexts(posterTexts);
  const [variant, choose] = useState<TripSummaryVariant>('itinerary_map');
  const [editing, edit] = useState<TripSummaryVariant | null>(null);
  const [room, setRoom] = useState<{ width: number; height: number } | null>(null);
  const paddingBottom = useSafeAreaInsets().bottom + space.l;
  const { posters, preview } = page.state;
  const image = finishedImage(posterFor(posters, variant, preview));
  // A new poster on its way ends the changes to the one before.
  if (editing && !finishedImage(posterFor(posters, editing, preview))) edit(null);
  const isReady = !!image && editing !== variant;
  return (
    <View style={[styles.panes, { paddingBottom }]}>
      <View
        style={styles.stage}
        onLayout={({ nativeEvent: { layout } }) =>
          setRoom({ width: Math.round(layout.width), height: Math.round(layout.height) })
        }
        testID="posters-stage"
      >
        {!!room && (
          <TutorialTarget name="posters.make">
            {isReady ? (
              <PosterPicture
                uri={image}
                variant={variant}
                fitBox={room}
                onPress={() => page.open({ kind: 'poster', variant })}
              />
            ) : (
              <PosterPreview page={page} variant={variant} fitBox={room} />
            )}
          </TutorialTarget>
        )}
      </View>
      <ScrollView
        style={styles.panel}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
        testID="posters-panel"
      >
        <ScopeChips page={page} />
        <PosterProblem page={page} />
        <View
          style={styles.variants}
          accessibilityRole="radiogroup"
          accessibilityLabel={t('trip_summary_generator.split.variant_switch')}
        >
          {TRIP_SUMMARY_VARIANTS.map((one) => (
            <Chip
              key={one}
              role="radio"
              title={t(VARIANT_TITLE_KEYS[one])}
              selected={one === variant}
              onPress={() => choose(one)}
              style={styles.variant}
              testID={`posters-variant-${one}`}
            />
          ))}
        </View>
        {isReady ? (
          <ReadyPanel page={page} variant={variant} onEdit={() => edit(variant)} choose={choose} />
        ) : (
          <ComposePanel
            page={page}
            variant={variant}
            onBack={editing === variant ? () => edit(null) : undefined}
          />
        )}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  panes: { flex: 1, flexDirection: 'row', gap: space.xl, padding: space.xl },
  stage: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  panel: { flex: 1 },
  content: { gap: space.l, paddingHorizontal: space.l, paddingBottom: space.xxl },
  variants: { flexDirection: 'row', gap: space.s },
  variant: { flex: 1 },
});
