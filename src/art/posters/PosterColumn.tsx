/*
 * Lays the page out as one scrolling column: the choice of trip or day, a load problem if there is
 * one, the shared style and signature, then a section for each variant. It holds no state and
 * passes the same page on to its children, which read from it and act through it.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { TutorialTarget } from '@/core/tutorials/tutorialTargets';
import { Banner } from '@/core/ui/Banner';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TRIP_SUMMARY_VARIANTS } from '@/records/tripSummary';

import type { PosterPage } from './posterPage.types';
import { PosterProblem } from './PosterProblem';
import { PosterSection } from './PosterSection';
import { posterTexts } from './posterTexts';
import { ScopeChips } from './ScopeChips';
import { SignatureField } from './SignatureField';
import { StyleCard } from './StyleCard';

/** Both posters below each other. */
export function PosterColumn({ page }: { page: PosterPage }) {
  // The key on SignatureField joins kind and id, such as 'utp 7' or 'udi 12'. Choosing another day
  // therefore mounts a fresh field, and a half-typed signature can't carry over to another scope.
  // The first variant in the list gets the tutorial target 'posters.make', so reordering the
  // variants moves the tutorial too.
  const t = useTexts(posterTexts);
  return (
    <View style={styles.column}>
      <Text color="textSecondary">{t('trip_summary_generator.page_subhead')}</Text>
      <ScopeChips page={page} />
      <PosterProblem page={page} />
      <Banner
        icon="info"
        text={t('trip_summary_generator.preview_banner')}
        testID="trip-summary-layout-banner"
      />
      <StyleCard page={page} />
      <SignatureField key={`${page.scope.kind} ${page.scope.id}`} desk={page.desk} />
      {TRIP_SUMMARY_VARIANTS.map((variant, i) => (
        <TutorialTarget key={variant} name={i === 0 ? 'posters.make' : 'posters.other'}>
          <PosterSection page={page} variant={variant} />
        </TutorialTarget>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ column: { gap: space.l } });
