/*
 * Offers ready-made queries as a row of chips, with an optional one in front. A press hands over
 * the text as shown, in the reader's language, and not its key, so `onSelect` can treat it like a
 * typed query.
 */
import { StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { ChipRow } from '@/core/ui/ChipRow';

import { planTexts } from './planTexts';

/**
 * Each key must exist in `planTexts`, where both the chip's title and its query come from.
 */
const EXAMPLE_PROMPTS = [
  'trip.example_paris',
  'trip.example_japan',
  'trip.example_weekend',
  'trip.example_family',
] as const;

type Props = {
  /** Stands before the examples. */
  offered: string | null;
  onSelect: (query: string) => void;
  disabled?: boolean;
};

export function ExamplePromptChips({ offered, onSelect, disabled }: Props) {
  const t = useTexts(planTexts);
  return (
    <ChipRow title={t('trip.examples_title')}>
      {offered && (
        <Chip
          icon="bell"
          title={offered}
          disabled={disabled}
          style={styles.offered}
          onPress={() => onSelect(offered)}
        />
      )}
      {EXAMPLE_PROMPTS.map((key) => (
        <Chip key={key} title={t(key)} disabled={disabled} onPress={() => onSelect(t(key))} />
      ))}
    </ChipRow>
  );
}

const styles = StyleSheet.create({ offered: { maxWidth: 280 } });
