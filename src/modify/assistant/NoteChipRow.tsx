/*
 * Draws suggestion chips whose selected state is stored nowhere: each render compares a chip's
 * phrase with the sentences of the note. A press hands the parent a complete new note, and the
 * chips follow once it returns as `note`.
 */
import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { ChipRow } from '@/core/ui/ChipRow';

import { type NoteChip, phraseKeyOf } from './noteChips';
import { noteChipTexts } from './noteChipTexts';
import { isChipSelected, toggleChipPhrase } from './notePhrases';

type Props = {
  title: string;
  chips: readonly NoteChip[];
  note: string;
  onChange: (note: string) => void;
  disabled: boolean;
};

/** Suggestions, each of which is put into the note or taken out again. */
export function NoteChipRow({ title, chips, note, onChange, disabled }: Props) {
  const t = useTexts(noteChipTexts);
  return (
    <ChipRow title={title}>
      {chips.map((chip) => {
        // The same translated phrase is searched for and written, so a wish typed by hand selects
        // its chip too.
        const phrase = t(phraseKeyOf(chip));
        const selected = isChipSelected(note, phrase);
        return (
          <Chip
            key={chip.id}
            title={t(chip.key)}
            label={phrase}
            icon={selected ? 'check' : chip.icon}
            selected={selected}
            disabled={disabled}
            onPress={() => onChange(toggleChipPhrase(note, phrase))}
          />
        );
      })}
    </ChipRow>
  );
}
