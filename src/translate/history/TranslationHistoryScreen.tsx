import { FlashList } from '@shopify/flash-list';
import { useEffect, useState } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { FoldingTitle } from '@/core/ui/FoldingTitle';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { SkeletonList } from '@/core/ui/Skeleton';
import { translationHistoryService } from '../kept/translationHistoryService';
import { dateAfter } from '@/trips/facts/tripDates';
import { useLocalToday } from '@/trips/timing/useLocalToday';
import { formatDate } from '@/trips/words/formatDate';

import { ConversationCard } from './ConversationCard';
import { createConversationList } from './conversationList';
import { historyTexts } from './historyTexts';
import { useOpenConversation } from './useOpenConversation';

async function clear(): Promise<void> {
  try {
    await translationHistoryService.clearLiveHistory();
  } catch (error) {
    console.warn('[TranslationHistory] Failed to clear the conversations:', error);
    dialog.notice(
      commonTexts.t('common.error'),
      historyTexts.t('translation_history.clear_failed'),
    );
  }
}

function askToClear(): void {
  const { t } = historyTexts;
  dialog.ask({
    title: t('translation_history.clear_history'),
    message: t('translation_history.clear_confirm'),
    buttons: [
      { text: commonTexts.t('common.cancel'), style: 'cancel' },
      { text: t('translation_history.clear_yes'), style: 'destructive', onPress: clear },
    ],
  });
}

/** What was translated in the last days. The next person on this phone starts with nothing. */
export function TranslationHistoryScreen() {
  return <Conversations key={useAuth().user?.id} />;
}

function Conversations() {
  const t = useTexts(historyTexts);
  const [list] = useState(createConversationList);
  const { days, open, failed } = useStore(list.store);
  const openConversation = useOpenConversation();
  useEffect(() => list.follow(), [list]);

  const lines = (days ?? []).flatMap((day) => [
    { day },
    ...(open.includes(day.date) ? day.items.map((session) => ({ session })) : []),
  ]);
  return (
    <Screen
      back
      scroll={false}
      padded={false}
      title={t('translation_history.title')}
      footer={
        lines.length > 0 && (
          <Button
            kind="secondary"
            icon="trash"
            wide
            title={t('translation_history.clear_history')}
            onPress={askToClear}
          />
        )
      }
    >
      <FlashList
        data={lines}
        contentContainerStyle={{ paddingHorizontal: space.l, paddingBottom: space.l }}
        keyExtractor={(line) => ('day' in line ? line.day.date : line.session.id)}
        getItemType={(line) => ('day' in line ? 'day' : 'session')}
        renderItem={({ item }) =>
          'day' in item ? (
            <DayTitle
              date={item.day.date}
              count={item.day.items.length}
              isOpen={open.includes(item.day.date)}
              onToggle={() => list.toggle(item.day.date)}
            />
          ) : (
            <ConversationCard
              session={item.session}
              onPress={() => openConversation(item.session)}
            />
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
              icon="message"
              title={t('translation_history.no_history')}
              text={t('translation_history.no_history_subtitle')}
            />
          ) : failed ? null : (
            <SkeletonList picture={false} />
          )
        }
      />
    </Screen>
  );
}

type DayProps = { date: string; count: number; isOpen: boolean; onToggle: () => void };

function DayTitle({ date, count, ...folding }: DayProps) {
  const t = useTexts(historyTexts);
  const locale = useLocale();
  const today = useLocalToday();
  const title =
    date === today
      ? t('translation_history.today')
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
