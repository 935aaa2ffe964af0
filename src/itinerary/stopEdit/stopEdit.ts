import type { DayItinerary, RoutePoint, TripStop } from '@/records/trip';

import type { stopEditTexts } from './stopEditTexts';

/** A stop as the list of a day has it. */
export type ListedStop = RoutePoint & TripStop;

/** What the assistant is to do with one stop of a day. */
export interface StopEditRequest {
  kind: 'remove' | 'move' | 'reorder';
  name: string;
  /** As people count. */
  day: number;
  dayId: number;
  /** Where a stop is moved to. */
  toDay?: number;
  toDayId?: number;
  /** Of a stop that is reordered. */
  direction?: 'earlier' | 'later';
  /** Its key and its place in the list. */
  rowKey: string;
  stop: ListedStop;
  index: number;
  /** Has the backend make the change. False: there was nothing to change. */
  send: () => Promise<boolean>;
}

export interface StopEdit extends Omit<StopEditRequest, 'rowKey' | 'stop' | 'index' | 'send'> {
  phase: 'working' | 'done' | 'failed';
  /** While it works: the stop is changed, then the day's text is written anew. */
  step: 'stop' | 'text' | null;
  /** It is done, and its text is still to come. */
  textLater: boolean;
  /** No answer came, and the day can't be looked at. */
  unsure: boolean;
}

/** The stop in the list while it is changed, and for a while after. */
export interface EditedRow extends Pick<StopEditRequest, 'kind' | 'name' | 'stop' | 'index'> {
  key: string;
  phase: 'working' | 'done' | 'out';
  /** The list shows the day as it is now. */
  reloaded: boolean;
}

export const stopEditDayIds = ({ kind, dayId, toDayId }: StopEdit): number[] =>
  [dayId, kind === 'move' ? toDayId : null].filter((id) => id != null);

/** An empty text is one, too. */
export const dayText = (day: Pick<DayItinerary, 'details'> | null | undefined): string =>
  day?.details ?? (day as { description?: string | null } | null)?.description ?? '';

export const isTextRewritten = (before: string | undefined, day: DayItinerary | null): boolean =>
  !!day && day.description_status !== 'regenerating' && dayText(day) !== (before ?? '');

/** From 0 to 1. */
export const stopEditProgress = ({ phase, step }: StopEdit): number =>
  phase !== 'working' ? 1 : step === 'text' ? 2 / 3 : 0;

type Translate = typeof stopEditTexts.t;

const kindWord = ({ kind, direction }: StopEdit) =>
  kind === 'reorder' && direction === 'later' ? 'reorder_later' : kind;

const wordsOf = ({ name, day, toDay }: StopEdit) => ({ name, day, to: toDay });

/** What the assistant says. */
export function stopEditText(edit: StopEdit, t: Translate): { line: string; sub: string } {
  const { kind, phase, step, textLater, unsure } = edit;
  const kindIs = kindWord(edit);
  const words = wordsOf(edit);
  const isMove = kind === 'move';
  if (phase === 'failed')
    return { line: t(unsure ? 'stop_edit.unsure' : 'stop_edit.failed', words), sub: '' };
  if (phase === 'done')
    return {
      line: t(isMove ? 'stop_edit.done_two' : 'stop_edit.done', words),
      sub: t(textLater ? 'stop_edit.done_text_later' : `stop_edit.done_${kindIs}`, words),
    };
  if (step === 'stop')
    return {
      line: t(`stop_edit.working_${kindIs}`, words),
      sub: t(`stop_edit.sub_${kindIs}`, words),
    };
  return {
    line: t(isMove ? 'stop_edit.rewriting_two' : 'stop_edit.rewriting', words),
    sub: t('stop_edit.rewriting_sub'),
  };
}

/** What stands at the stop itself. */
export function stopEditRowLine(edit: StopEdit, t: Translate): string {
  const kindIs = kindWord(edit);
  const isAtWork = edit.phase === 'working' && edit.step === 'stop';
  return t(isAtWork ? `stop_edit.row_${kindIs}` : `stop_edit.row_${kindIs}_done`, wordsOf(edit));
}
