import { type ComponentProps, type ReactNode, useState } from 'react';

import { commonTexts } from '../texts/commonTexts';
import { useTexts } from '../texts/useTexts';

import { BottomSheet } from './BottomSheet';
import { Button } from './Button';
import { FieldButton } from './FieldButton';

type Props = Omit<ComponentProps<typeof FieldButton>, 'onPress'> & {
  /** Of the sheet, when that isn't the label. */
  title?: string;
  /** Each press in there counts at once: there is nothing to confirm. */
  children: ReactNode;
};

/** A field whose value is put together in a sheet of its own. */
export function SheetField({ title, children, ...field }: Props) {
  const t = useTexts(commonTexts);
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <>
      <FieldButton {...field} onPress={() => setOpen(true)} />
      <BottomSheet
        visible={isOpen}
        onClose={close}
        title={title ?? field.label}
        footer={<Button wide title={t('common.done')} onPress={close} />}
      >
        {children}
      </BottomSheet>
    </>
  );
}
