/*
 * Sums up the changes of a closed day in a few words. The day's finishing mark picks the view: a
 * placeholder while its text is being written, a warning with the first words and the places when
 * the text is missing, and otherwise a line of counts. The last two come with a button that opens
 * the day through the list's callback. The writing line and the button are exported because the
 * open day shows them too.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { isolated } from '@/core/texts/isolated';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { markdownBlocks } from '@/core/ui/markdownBlocks';
import { space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { EditLine } from '@/itinerary/stopEdit/EditLine';
import { formatDay } from '@/trips/words/formatDay';

import type { DraftDay } from '../draft/draftDay.types';
import { stripDayTitle } from '../draft/draftDays';
import { type DayChangeSummary, goneForGood } from '../draft/finishing';
import type { ItineraryPreviewProps } from './itineraryPreview.types';
import { itineraryTexts } from './itineraryTexts';

type Props = { day: DraftDay; list: ItineraryPreviewProps; change: DayChangeSummary };

/** A count stays with what it counts. */
const whole = (words: string) => words.replaceAll(' ', '\u00a0');

/** What the assistant has done with a day, while the day is closed. */
export function ChangeSummary({ day, list, change }: Props) {
  const t = useTexts(itineraryTexts);
  // Undefined when the list has no marks or none for this day; the day then gets the line of
  // counts.
  const state = list.marks?.finishing.get(day.day);
  const { added } = change;
  const gone = goneForGood(change).length;
  // The removed stops include those that went to another day. With 5 removed and 3 of them gone
  // for good, 2 have moved. This relies on goneForGood returning only keys out of change.removed.
  const moved = change.removed.length - gone;
  // Returns early, so neither counts nor the button to open the day show up until the writing is
  // over.
  if (state === 'writing')
    return (
      <View style={styles.area} testID={`day-summary-${day.day}`}>
        <WritingLine day={day} />
      </View>
    );
  return (
    <View style={styles.area} testID={`day-summary-${day.day}`}>
      {state === 'missing' ? (
        <View style={styles.block} testID={`day-unwritten-${day.day}`}>
          <View style={styles.line}>
            <Icon name="warning" size={16} color="warningText" />
            <Text size="small" weight="medium" color="warningText">
              {t('modify.change_not_written')}
            </Text>
          </View>
          <Shown day={day} list={list}>
            <KnownOfDay day={day} />
          </Shown>
        </View>
      ) : (
        <Shown day={day} list={list}>
          <View style={styles.line}>
            <Icon name="check" size={16} color="priceLowest" />
            <Text size="small" style={styles.words}>
              {t('modify.updated_badge')}
              {added.length > 0 && (
                <>
                  {' · '}
                  <Text size="small" weight="bold" color="primary">
                    {whole(t('modify.change_added', { count: added.length }))}
                  </Text>
                </>
              )}
              {gone > 0 && (
                <>
                  {' · '}
                  <Text size="small" weight="bold" color="errorText">
                    {whole(t('modify.change_removed', { count: gone }))}
                  </Text>
                </>
              )}
              {change.hours.length > 0 && ` · ${change.hours.map(isolated).join(', ')}`}
              {moved > 0 && ` · ${whole(t('modify.change_moved', { count: moved }))}`}
            </Text>
          </View>
        </Shown>
      )}
    </View>
  );
}

/** The text of the day is on its way. */
export function WritingLine({ day }: { day: DraftDay }) {
  const t = useTexts(itineraryTexts);
  return (
    <View style={styles.block} testID={`day-writing-${day.day}`}>
      <EditLine isWorking text={t('modify.change_writing')} />
      <Skeleton height={12} width="80%" />
    </View>
  );
}

/** What is known of a day that nobody has described: its first words, and its places. */
function KnownOfDay({ day }: { day: DraftDay }) {
  // The title is stripped first, so that it is not taken for the first words. List items are
  // passed over, and the first block of another kind is used.
  const first = markdownBlocks(stripDayTitle(day.details, day.name)).find(
    ({ kind }) => kind !== 'item',
  );
  // Joins the spans to plain text without their formatting. With no fitting block this is empty,
  // and the line holds the places alone.
  const words = first?.spans.map(({ text }) => text).join('') ?? '';
  // Start and sleep entries are left out: a start, three sights and a night give three names.
  const places = day.stops.filter(({ type }) => type !== 'start' && type !== 'sleep');
  return (
    <Text size="small" numberOfLines={1}>
      {words && `${words} `}
      <Text size="small" color="textSecondary">
        {places.map(({ name }) => name).join(' · ')}
      </Text>
    </Text>
  );
}

/**
 * Sets the children beside the button that opens the day. They take the width the button leaves,
 * so long text wraps or is cut instead of pushing it out.
 */
function Shown({ day, list, children }: Omit<Props, 'change'> & { children: ReactNode }) {
  return (
    <View style={styles.line}>
      <View style={styles.words}>{children}</View>
      <ToggleButton day={day} list={list} isOpen={false} />
    </View>
  );
}

/** Opens or closes a changed day from where its changes are told. */
export function ToggleButton({ day, list, isOpen }: Omit<Props, 'change'> & { isOpen: boolean }) {
  const t = useTexts(itineraryTexts);
  // isOpen changes only the wording and the test id. The press calls the same toggle either way,
  // with the day's position and not its number, since the open days are kept by position.
  const title = t(isOpen ? 'modify.change_hide' : 'modify.change_show');
  const number = formatDay(useLocale(), day.day);
  return (
    <Button
      small
      kind="quiet"
      title={title}
      about={number}
      disabled={list.dimmed}
      onPress={() => list.onToggleDay(day.position)}
      testID={`day-${isOpen ? 'hide' : 'show'}-${day.day}`}
    />
  );
}

const styles = StyleSheet.create({
  area: { paddingHorizontal: space.l, paddingBottom: space.s },
  block: { gap: space.s, paddingBottom: space.s },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  words: { flex: 1 },
});
