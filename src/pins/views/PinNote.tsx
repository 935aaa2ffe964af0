import { useState } from 'react';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { TextField } from '@/core/ui/TextField';

import { LONGEST_NOTE } from './NewPinForm';
import { pinViewTexts } from './pinViewTexts';

interface Props {
  /** As it is saved. */
  note: string;
  onSave: (note: string) => Promise<unknown>;
  /** What the note is for, where it isn't a pin's. */
  label?: string;
}

/** The note of a pin or a place, to be changed. What is being typed stays, whatever arrives meanwhile. */
export function PinNote({ note, onSave, label }: Props) {
  const t = useTexts(pinViewTexts, commonTexts);
  const [typed, setTyped] = useState<string | null>(null);
  const [busy, setBusy] = useState(false);
  const [saved, setSaved] = useState(note);
  if (saved !== note) {
    setSaved(note);
    if (typed?.trim() === note) setTyped(null);
  }
  const save = async (text: string) => {
    setBusy(true);
    await onSave(text);
    setBusy(false);
  };
  return (
    <>
      <TextField
        label={label ?? t('map_pins.note_label')}
        labelHidden
        placeholder={label ?? t('map_pins.note_placeholder')}
        value={typed ?? note}
        onChangeText={setTyped}
        maxLength={LONGEST_NOTE}
        multiline
        style={{ minHeight: 50 }}
      />
      {typed !== null && typed.trim() !== note.trim() && (
        <Button small busy={busy} title={t('common.save')} onPress={() => void save(typed)} />
      )}
    </>
  );
}
