import type { RefObject } from 'react';
import type { TextInput } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { DictationField } from '@/dictation/DictationField';

import { planTexts } from './planTexts';

type Props = {
  ref: RefObject<TextInput | null>;
  value: string;
  onChange: (query: string) => void;
  onClear: () => void;
  disabled: boolean;
};

/**
 * While it is planned it takes no more room than its words, so that the assistant's card is seen whole
 * on a small phone.
 */
export function RequestField({ ref, value, onChange, onClear, disabled }: Props) {
  const t = useTexts(planTexts);
  return (
    <DictationField
      ref={ref}
      raised
      label={t('trip.where_to_go')}
      placeholder={t('trip.placeholder')}
      value={value}
      onChangeText={onChange}
      editable={!disabled}
      clearLabel={t('trip.clear_input')}
      onClear={disabled ? undefined : onClear}
    />
  );
}
