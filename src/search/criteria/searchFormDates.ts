import { clock } from '@/platform/clock/clock';

/** "YYYY-MM-DD", or empty. A hotel's are its first night and the day of leaving. */
export interface SearchFormDates {
  start_date: string;
  end_date: string;
}

/** What a form takes over. A flight that only goes there has no end. */
type Follow = (dates: { start: string; end?: string }) => void;

const latest = new Map<string, SearchFormDates>();
/** The forms that are open, by their ids. */
const forms = new Map<string, Follow>();
let count = 0;

export const newSearchFormId = (kind: 'flight' | 'hotel'): string =>
  `${kind}-form-${clock.now().toString(36)}-${++count}`;

/** Another date was chosen in the results: the form that led to them takes it over. */
export function publishSearchFormDates(formId: string | undefined, dates: SearchFormDates): void {
  if (!formId) return;
  latest.set(formId, dates);
  const { start_date: start, end_date: end } = dates;
  forms.get(formId)?.({ start, ...(end && { end }) });
}

export const latestSearchFormDates = (formId: string): SearchFormDates | undefined =>
  latest.get(formId);

/** For as long as the form is open. Answers how to end it. */
export function followSearchFormDates(formId: string, follow: Follow): () => void {
  forms.set(formId, follow);
  return () => void forms.delete(formId);
}
