/*
 * Shows the extras of a trip as one row for all of them, with a list that unfolds below it for
 * single ones. What is ticked and whether the list is open belong to the parent: both come in as
 * props, and presses go back through onSelect and onToggleList. A card without extras shows only
 * lines of information.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import type { RunPart } from '../run/offlineRun.types';
import { CheckRow } from './CheckRow';
import { InfoLines } from './InfoLines';
import type { IdleCard } from './offlineCard.types';
import { offerTexts } from './offerTexts';
import { partIcons } from './partIcons';

type Props = {
  card: IdleCard;
  expanded: boolean;
  onToggleList: () => void;
  /**
   * Receives the state that is wanted, not a toggle: the upper row sends all ids with the opposite
   * of its tick, a row of the list only its own id.
   */
  onSelect: (ids: RunPart[], on: boolean) => void;
};

/** What can come along with a trip: all of it with one tick, or piece by piece. */
export function OfferExtras({ card, expanded, onToggleList, onSelect }: Props) {
  const t = useTexts(offerTexts);
  const { colors } = useColors();
  const { extras, info, coveredText } = card;
  if (!extras) {
    // With nothing left to choose, the covered text comes first as a ticked line, and of the
    // information only the muted lines follow. The open list below shows every line of it instead.
    const covered = coveredText ? [{ text: coveredText, tone: 'ok' as const }] : [];
    return <InfoLines lines={[...covered, ...info.filter(({ tone }) => tone === 'muted')]} />;
  }
  // The arrow is a button beside the row and not inside it, so that opening the list doesn't tick
  // anything.
  return (
    <View style={[styles.extras, { borderColor: colors.border }]}>
      <View style={styles.bar}>
        <CheckRow
          title={extras.label}
          text={extras.hint}
          checked={extras.checked}
          onPress={() => onSelect(extras.allIds, !extras.checked)}
        />
        <IconButton
          icon={expanded ? 'chevron-up' : 'chevron-down'}
          label={t('offlineDownload.extras_choose')}
          expanded={expanded}
          onPress={onToggleList}
        />
      </View>
      {expanded && (
        <View style={[styles.list, { borderTopColor: colors.separator }]}>
          {extras.rows.map(({ id, title, sub, size, checked }) => (
            <CheckRow
              key={id}
              title={title}
              text={sub}
              value={size}
              checked={checked}
              onPress={() => onSelect([id], !checked)}
            >
              <Icon name={partIcons[id]} size={20} color="primary" />
            </CheckRow>
          ))}
          <InfoLines lines={info} />
          <Text size="caption" color="textSecondary">
            {t('offlineDownload.footnote')}
          </Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  extras: { borderWidth: StyleSheet.hairlineWidth, borderRadius: 16, paddingHorizontal: space.m },
  bar: { flexDirection: 'row', alignItems: 'center' },
  list: {
    gap: space.s,
    paddingVertical: space.s,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
});
