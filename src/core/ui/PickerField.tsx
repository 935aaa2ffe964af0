import { type ComponentProps, useState } from 'react';

import { FieldButton } from './FieldButton';
import { PickerModal, type PickerOption } from './PickerModal';

type Props<V extends string> = Omit<ComponentProps<typeof FieldButton>, 'text' | 'onPress'> & {
  /** Above the options, when that isn't the label. */
  question?: string;
  options: readonly PickerOption<V>[];
  value: V | null;
  onChange: (value: V) => void;
  /** Stands in the field in place of the option's own words. */
  text?: string;
};

/** A field with one value among many. */
export function PickerField<V extends string>({
  question,
  options,
  value,
  onChange,
  text = options.find((option) => option.value === value)?.label ?? '',
  ...field
}: Props<V>) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <FieldButton {...field} text={text} onPress={() => setOpen(true)} />
      <PickerModal
        visible={isOpen}
        title={question ?? field.label}
        options={options}
        selectedValue={value}
        onSelect={onChange}
        onClose={() => setOpen(false)}
      />
    </>
  );
}
