import type { Href } from 'expo-router';

import { router } from '@/core/ui/router';

import { DatedContent, type DatedContentProps } from './DatedContent';
import { ResultsFrame } from './ResultsFrame';
import { TrackedPricesButton } from './TrackedPricesButton';

type Props<Search, Offer> = Omit<DatedContentProps<Search, Offer>, 'change'> & {
  title: string;
  subtitle: string;
  /** The form with the criteria, and the title of the button that leads there. */
  form: { route: Href; title: string; isBehind: boolean };
  /** Beside the form, without a frame of its own. */
  embedded?: boolean;
};

/** Results for days that can be moved, with the prices of the days around them. */
export function DatedResults<Search, Offer>({
  title,
  subtitle,
  form,
  embedded = false,
  ...content
}: Props<Search, Offer>) {
  // After a reload or a link there is no form to go back to.
  const toForm = () =>
    form.isBehind && router.canGoBack() ? router.back() : router.replace(form.route);
  return (
    <ResultsFrame
      title={title}
      subtitle={subtitle}
      embedded={embedded}
      back={toForm}
      right={<TrackedPricesButton />}
    >
      <DatedContent
        {...content}
        change={embedded ? undefined : { title: form.title, onPress: toForm }}
      />
    </ResultsFrame>
  );
}
