/*
 * Takes a note in a text field, by typing, dictation or suggestions, and hands it trimmed to
 * `onSubmit`. The text lives with the parent: field and suggestions both change it through
 * `onChangeText`, and the button's number is worked out from it again at each render. Kept here is
 * just whether folded suggestions were opened and whether somebody is dictating. While locked, a
 * plain notice takes the place of it all.
 */
import { useRef, useState } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { DictationField } from '@/dictation/DictationField';

import { assistantTexts } from './assistantTexts';
import { NoteChipRow } from './NoteChipRow';
import type { NoteChip, NoteChipGroup } from './noteChips';
import { noteChipTexts } from './noteChipTexts';
import { phraseKeyOf } from './noteChips';
import { selectedChipCount } from './notePhrases';

type Props = {
  /**
   * The parent must pass back what `onChangeText` reports, and empty it after submitting if the
   * field should be clear: nothing here does so.
   */
  value: string;
  onChangeText: (note: string) => void;
  /** Gets the trimmed note. */
  onSubmit: (note: string) => void;
  /** "hero" is for the whole trip, "day" for one of its days. */
  variant: 'hero' | 'day';
  placeholder: string;
  chips: readonly NoteChip[];
  extraChips?: NoteChipGroup | null;
  disabled?: boolean;
  /** The assistant is at work, and a note would come too late. */
  locked?: boolean;
  autoFocus?: boolean;
  /** Something else on the page matters more: suggestions come when the field is pressed. */
  folded?: boolean;
};

/**
 * The locked notice takes the same height as its minimum, so that the page moves little when one
 * replaces the other.
 */
const HEIGHTS = { hero: 112, day: 96 };

/** Where a traveller says what to change, in own words or with suggestions. */
export function ModifyNoteInput({
  value,
  onChangeText,
  onSubmit,
  variant,
  placeholder,
  chips,
  extraChips,
  disabled = false,
  locked = false,
  autoFocus = false,
  folded = false,
}: Props) {
  const t = useTexts(assistantTexts, noteChipTexts);
  const field = useRef<TextInput>(null);
  // Matters just when `folded`: focus sets it to that value, so an unfolded input leaves it false
  // and shows its suggestions anyway.
  const [isOpen, setOpen] = useState(false);
  const [isSpeaking, setSpeaking] = useState(false);
  // Has to stay below the hooks, since React needs the same ones in the same order at every
  // render, locked or not.
  if (locked) return <LockedNote height={HEIGHTS[variant]} />;
  const more = extraChips?.chips ?? [];
  // Counted from the text and not from presses, so a suggestion deleted by hand no longer counts.
  // Two found phrases put "· 2" on the button; with one or none it bears no number.
  const count = selectedChipCount(
    value,
    [...chips, ...more].map((chip) => t(phraseKeyOf(chip))),
  );
  const add = t('modify.add_to_request');
  // A note of nothing but spaces becomes empty here, which disables the button and doesn't hold
  // folded suggestions open. The suggestions get the untrimmed `value`, as they edit what stands
  // in the field.
  const note = value.trim();
  // During dictation the suggestions and the button rest, so that they don't change or send a text
  // that is still being spoken. The field itself stays editable then.
  const row = { note: value, onChange: onChangeText, disabled: disabled || isSpeaking };
  return (
    <View style={[styles.area, disabled && styles.disabled]}>
      <DictationField
        ref={field}
        label={placeholder}
        placeholder={placeholder}
        value={value}
        onChangeText={onChangeText}
        editable={!disabled}
        autoFocus={autoFocus}
        onFocus={() => setOpen(folded)}
        height={HEIGHTS[variant]}
        raised={variant === 'hero'}
        clearLabel={t('modify.clear_input')}
        onClear={() => onChangeText('')}
        onSpeaking={setSpeaking}
      />
      {(!folded || (isOpen && !disabled) || !!note) && (
        <>
          <NoteChipRow title={t('modify.examples_title')} chips={chips} {...row} />
          {extraChips && more.length > 0 && (
            <NoteChipRow title={t(extraChips.headingKey)} chips={more} {...row} />
          )}
          <Button
            wide
            icon="add"
            title={count > 1 ? `${add} · ${count}` : add}
            disabled={row.disabled || !note}
            onPress={() => {
              // Folds the suggestions again, though they stay in sight as long as the parent
              // leaves a note in `value`.
              setOpen(false);
              onSubmit(note);
            }}
          />
        </>
      )}
    </View>
  );
}

/**
 * The height is a minimum, so a long translation or large type can make the notice grow.
 */
function LockedNote({ height }: { height: number }) {
  const t = useTexts(assistantTexts);
  const { colors } = useColors();
  return (
    <View
      style={[styles.locked, { minHeight: height, backgroundColor: colors.backgroundTertiary }]}
    >
      <Icon name="lock" size={20} color="textSecondary" />
      <Text tinted size="small" color="textSecondary" style={styles.words}>
        {t('modify.locked_placeholder')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  area: { gap: space.m },
  disabled: { opacity: 0.5 },
  locked: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.l,
    borderRadius: radius.m + 2,
  },
  words: { flex: 1 },
});
