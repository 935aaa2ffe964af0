import { useTexts } from '@/core/texts/useTexts';
import { TutorialTarget } from '@/core/tutorials/tutorialTargets';
import { Chip } from '@/core/ui/Chip';
import { ChipRow } from '@/core/ui/ChipRow';

import type { PosterPage } from './posterPage.types';
import { posterTexts } from './posterTexts';

/** The whole trip, or one of its days. */
export function ScopeChips({ page: { days, dayId, chooseDay } }: { page: PosterPage }) {
  const t = useTexts(posterTexts);
  if (!days.length) return null;
  return (
    <TutorialTarget name="posters.scope">
      <ChipRow title={t('trip_summary_generator.scope.label')}>
        <Chip
          role="radio"
          title={t('trip_summary_generator.scope.whole_trip')}
          selected={dayId === null}
          onPress={() => chooseDay(null)}
          testID="trip-summary-scope-chip-whole"
        />
        {days.map(({ id, day_index: number }) => (
          <Chip
            key={id}
            role="radio"
            title={t('trip_summary_generator.scope.day_label', { number })}
            selected={dayId === id}
            onPress={() => chooseDay(id)}
            testID={`trip-summary-scope-chip-${id}`}
          />
        ))}
      </ChipRow>
    </TutorialTarget>
  );
}
