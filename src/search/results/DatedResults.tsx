import { DatedContent, type DatedContentProps } from './DatedContent';
import { ResultsFrame } from './ResultsFrame';
import { TrackedPricesButton } from './TrackedPricesButton';
import { type FormOfResults, wayToForm } from './wayToForm';

type Props<Search, Offer> = Omit<DatedContentProps<Search, Offer>, 'change'> & {
  title: string;
  subtitle: string;
  form: FormOfResults;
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
  const { back, change } = wayToForm(form, embedded);
  return (
    <ResultsFrame
      title={title}
      subtitle={subtitle}
      embedded={embedded}
      back={back}
      right={<TrackedPricesButton />}
    >
      <DatedContent {...content} change={change} />
    </ResultsFrame>
  );
}
