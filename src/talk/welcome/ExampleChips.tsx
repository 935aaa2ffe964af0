import { StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { ChipRow } from '@/core/ui/ChipRow';

import type { ExampleGroup } from './exampleRequests';
import { welcomeTexts } from './welcomeTexts';

type Props = {
  groups: readonly ExampleGroup[];
  onSelect: (request: string) => void;
  disabled?: boolean;
  /** All are in sight at once, where there is nothing else to see yet. */
  roomy?: boolean;
};

/** Requests that can be pressed instead of said. */
export function ExampleChips({ groups, onSelect, disabled, roomy }: Props) {
  const t = useTexts(welcomeTexts);
  return groups.map(({ key, title, locked, requests }) => (
    <ChipRow key={key} title={title} wrap={roomy}>
      {requests.map(({ text, icon }) => (
        <Chip
          key={text}
          icon={locked ? 'lock' : icon}
          title={t('audio.example_quoted', { text })}
          label={text}
          disabled={disabled}
          style={roomy && styles.whole}
          onPress={() => onSelect(text)}
        />
      ))}
    </ChipRow>
  ));
}

// A long request takes a second line.
const styles = StyleSheet.create({ whole: { maxWidth: '100%' } });
