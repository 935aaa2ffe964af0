import type { Href } from 'expo-router';

import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';

import { categoryOf } from '../criteria/searchCategories';
import { searchTexts } from '../criteria/searchTexts';
import { formFirstTexts } from './formFirstTexts';
import { ResultsFrame } from './ResultsFrame';
import { wayToForm } from './wayToForm';

type Props = {
  category: 'hotels' | 'flights' | 'activities' | 'restaurants';
  /** The form with what the address does say. */
  route: Href;
};

/** In place of results whose address doesn't say what to search for. */
export function FormFirst({ category, route }: Props) {
  const t = useTexts(searchTexts, formFirstTexts);
  const title = t(`search.title.${category}`);
  const { back, change } = wayToForm({ route, title, isBehind: false }, false);
  return (
    <ResultsFrame title={title} back={back}>
      <EmptyState
        icon={categoryOf(category)!.icon}
        title={t(`search.use_form_${category}`)}
        action={change}
      />
    </ResultsFrame>
  );
}
