import { FlashList } from '@shopify/flash-list';
import type { ReactElement } from 'react';

import { timeTexts } from '@/core/texts/timeTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { FoldingTitle } from '@/core/ui/FoldingTitle';
import type { IconName } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { SkeletonList } from '@/core/ui/Skeleton';
import { useNow } from '@/core/ui/useNow';
import { dateAfter, localToday } from '@/trips/facts/tripDates';
import { formatDate } from '@/trips/words/formatDate';

import type { HistoryList } from './historyList';
import { historyTexts } from './historyTexts';

type Props<T> = {
  list: HistoryList<T>;
  icon: IconName;
  /** What was translated, as it stands in the list. */
  draw: (item: T) => ReactElement;
};

/** One kind of translations under their days, of which the latest is open. */
export function HistoryDays<T extends { id: string }>({ list, icon, draw }: Props<T>) {
  const t = useTexts(historyTexts);
  const { days, open, failed } = useStore(list.store);
  const lines = (days ?? []).flatMap((day) => [
    { day },
    ...(open.includes(day.date) ? day.items.map((item) => ({ item })) : []),
  ]);
  return (
    <FlashList
      data={lines}
      contentContainerStyle={{ paddingHorizontal: space.l, paddingBottom: space.l }}
      keyExtractor={(line) => ('day' in line ? line.day.date : line.item.id)}
      getItemType={(line) => ('day' in line ? 'day' : 'item')}
      renderItem={({ item: line }) =>
        'day' in line ? (
          <DayTitle
            date={line.day.date}
            count={line.day.items.length}
            isOpen={open.includes(line.day.date)}
            onToggle={() => list.toggle(line.day.date)}
          />
        ) : (
          draw(line.item)
        )
      }
      ListHeaderComponent={
        failed ? (
          <ErrorNotice text={t('translation_history.load_failed')} onRetry={list.load} />
        ) : null
      }
      ListEmptyComponent={
        days ? (
          <EmptyState
            icon={icon}
            title={t('translation_history.no_history')}
            text={t('translation_history.no_history_subtitle')}
          />
        ) : failed ? null : (
          <SkeletonList picture={false} />
        )
      }
    />
  );
}

type DayProps = { date: string; count: number; isOpen: boolean; onToggle: () => void };

function DayTitle({ date, count, ...folding }: DayProps) {
  const t = useTexts(historyTexts, timeTexts);
  const locale = useLocale();
  const today = useNow(localToday);
  const title =
    date === today
      ? t('time.today')
      : date === dateAfter(today, -1)
        ? t('translation_history.yesterday')
        : formatDate(date, { weekday: 'short' }, () => locale);
  return (
    <FoldingTitle
      title={title}
      count={t('translation_history.items_count', { count })}
      {...folding}
    />
  );
}
