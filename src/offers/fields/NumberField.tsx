/*
 * Offers a number as a list to pick from, counting from `least` to `most` in steps. The picker
 * works with texts, so numbers are turned into texts for it and back on a choice.
 */
import { useLocale } from '@/core/texts/useTexts';
import { formatNumber } from '@/core/texts/format';
import { PickerField } from '@/core/ui/PickerField';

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
  // `most` is offered only if a step lands on it: 5 to 22 by 5 gives 5, 10, 15 and 20. With `most`
  // below `least` the list is empty.
  const options = Array.from(
    { length: Math.max(0, Math.floor((most - least) / step) + 1) },
    (_, i) => {
      const number = least + i * step;
      return { value: `${number}`, label: formatNumber(locale, number) };
    },
  );
  // Both null and 0 leave the text empty, but only null means that no option is selected.
  return (
    <PickerField
      {...field}
      options={options}
      value={value === null ? null : `${value}`}
      text={value ? formatNumber(locale, value) : ''}
      onChange={(number) => onChange(Number(number))}
    />
  );
}
