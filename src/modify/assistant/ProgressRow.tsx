/*
 * Draws one line of the progress log: a mark, the words and, where a day can be opened, an arrow.
 * The kind of the entry decides all three. Finished days get their words from `DayWords`, while
 * other kinds show the label handed in or, without one, just the number of the day. The row keeps
 * no state, so a day that goes from being written to ready simply renders again with another mark
 * and other words.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { isolated } from '@/core/texts/isolated';
import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { lineHeight, radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { CheckPop } from '@/plan/postPlan/dayMarks';

import type { NuviRow } from '../draft/nuviReport';
import { assistantTexts } from './assistantTexts';
import { cameFrom, hoursText } from './entryWords';
import type { ProgressEntry } from './progressLog';

type Props = {
  entry: ProgressEntry;
  /** What is read out, when there is more to it than what is seen. */
  label: string | null;
  /**
   * False shows the check mark at rest, so days that were there before don't pop again.
   */
  isNew: boolean;
  onOpenDay?: (day: number) => void;
};

/**
 * One size for check, ring and warning, so the words start at the same place whichever mark stands
 * before them.
 */
const MARK = 20;

/** A day that is being written or is ready, or something that needs a look. */
export function ProgressRow({ entry, label, isNew, onOpenDay }: Props) {
  const t = useTexts(assistantTexts);
  const { kind, day } = entry;
  // Holds the callback itself or something falsy, which lets the press handler below call it with
  // a day that is known not to be null. A warning for the whole trip has no day and stays a plain
  // view.
  const opens = day !== null && kind !== 'writing' && onOpenDay;
  const Line = opens ? Pressable : View;
  return (
    <Line
      accessible
      accessibilityRole={opens ? 'button' : undefined}
      accessibilityLabel={label ?? undefined}
      aria-busy={kind === 'writing'}
      style={styles.row}
      {...(opens && { onPress: () => opens(day) })}
    >
      <Mark kind={kind} isNew={isNew} />
      <View style={styles.words}>
        {kind === 'day' ? (
          <DayWords row={entry} />
        ) : (
          <Text size="small" color={kind === 'writing' ? 'textSecondary' : 'text'}>
            {label ?? t('modify.tray_day', { day })}
          </Text>
        )}
      </View>
      {opens && <Icon name="chevron-forward" size={16} color="textMuted" />}
    </Line>
  );
}

function Mark({ kind, isNew }: { kind: ProgressEntry['kind']; isNew: boolean }) {
  const { colors } = useColors();
  if (kind === 'day') return <CheckPop size={MARK} still={!isNew} />;
  if (kind === 'writing')
    return <View style={[styles.ring, { borderColor: colors.inputBorder }]} />;
  return <Icon name="warning" size={MARK} color="warningText" />;
}

/**
 * Hours take the place of the title, and a day with neither shows its number alone. The counts are
 * isolated so that the sign stays with its number in right-to-left text.
 */
function DayWords({ row }: { row: Extract<NuviRow, { kind: 'day' }> }) {
  const t = useTexts(assistantTexts);
  const { day, title, added, removed, movedIn, hours } = row;
  // One phrase for each day of origin, so stops from two days stand as two phrases within the same
  // brackets.
  const moved = cameFrom(movedIn, t);
  return (
    // The day itself shows the rest.
    <Text size="small" numberOfLines={2}>
      <Text size="small" weight="bold">
        {t('modify.tray_day', { day })}
      </Text>
      {hours.length > 0 ? ` · ${hoursText(hours, t)}` : !!title && ` · ${title}`}
      {added + removed > 0 && ' ·\u00a0'}
      {added > 0 && (
        <Text size="small" weight="bold" color="primary">
          {isolated(`+${added}`)}
        </Text>
      )}
      {added > 0 && removed > 0 && '\u00a0'}
      {removed > 0 && (
        <Text size="small" weight="bold" color="errorText">
          {isolated(`−${removed}`)}
        </Text>
      )}
      {moved.length > 0 && ` (${moved.join(', ')})`}
    </Text>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    // Room for two lines, so that nothing moves when a day is ready.
    minHeight: 2 * lineHeight.small + 2 * space.s,
    paddingVertical: space.s,
  },
  words: { flex: 1 },
  ring: { width: MARK, height: MARK, borderWidth: 2, borderRadius: radius.round },
});
