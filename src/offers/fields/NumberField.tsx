import { useState } from 'react';

import { useLocale } from '@/core/texts/useTexts';
import { formatNumber } from '@/core/texts/format';
import { FieldButton } from '@/core/ui/FieldButton';
import { PickerModal } from '@/core/ui/PickerModal';

type Props = {
  label: string;
  value: number | null;
  onChange: (value: number) => void;
  least?: number;
  most?: number;
  step?: number;
  placeholder?: string;
  disabled?: boolean;
};

/** One number of a row of them. For small counts there is the `Stepper`. */
export function NumberField({ value, onChange, least = 1, most = 30, step = 1, ...field }: Props) {
  const locale = useLocale();
  const [open, setOpen] = useState(false);
  const options = Array.from(
    { length: Math.max(0, Math.floor((most - least) / step) + 1) },
    (_, i) => {
      const number = least + i * step;
      return { value: `${number}`, label: formatNumber(locale, number) };
    },
  );
  return (
    <>
      <FieldButton
        {...field}
        text={value ? formatNumber(locale, value) : ''}
        onPress={() => setOpen(true)}
      />
      <PickerModal
        visible={open}
        title={field.label}
        options={options}
        selectedValue={value === null ? null : `${value}`}
        onSelect={(number) => onChange(Number(number))}
        onClose={() => setOpen(false)}
      />
    </>
  );
}
