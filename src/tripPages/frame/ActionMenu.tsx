import { type ComponentType, useState } from 'react';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import type { MenuItem } from '@/core/ui/Menu';
import { MenuButton } from '@/core/ui/MenuButton';

import { frameTexts } from './frameTexts';
import type { BlockProps } from './tripPage.types';

interface SheetProps<Page> {
  page: Page;
  visible: boolean;
  onClose: () => void;
  /** Shows it again after it has led elsewhere. */
  onReopen: () => void;
}

/** A row in the menu of a page. */
export type Action<Page> = Pick<MenuItem, 'key' | 'icon' | 'color'> & {
  when: (page: Page) => boolean;
  label: (page: Page) => string;
  disabled?: (page: Page) => boolean;
} & (
    | { press: (page: Page) => void }
    /** Opens with a press, and is drawn only from then on. */
    | { Sheet: ComponentType<SheetProps<Page>> }
  );

type Props<Page> = Omit<BlockProps<Page>, 'awake'> & {
  actions: readonly Action<Page>[];
  onOpen?: () => void;
};

function Actions<Page>({ page, buttonKind, actions, onOpen }: Props<Page>) {
  const t = useTexts(frameTexts);
  const [sheet, setSheet] = useState({ key: '', visible: false });
  const items = actions
    .filter((action) => action.when(page))
    .map((action) => ({
      key: action.key,
      icon: action.icon,
      color: action.color,
      label: action.label(page),
      disabled: action.disabled?.(page),
      onPress: () =>
        'press' in action ? action.press(page) : setSheet({ key: action.key, visible: true }),
    }));
  const opened = actions.find(({ key }) => key === sheet.key);
  return (
    <>
      {items.length > 0 && (
        <MenuButton
          kind={buttonKind}
          label={t('sharing.more_actions')}
          items={items}
          onOpen={onOpen}
        />
      )}
      {opened && 'Sheet' in opened && (
        <opened.Sheet
          page={page}
          visible={sheet.visible}
          onClose={() => setSheet({ ...sheet, visible: false })}
          onReopen={() => setSheet({ ...sheet, visible: true })}
        />
      )}
    </>
  );
}

/** What can be done with a trip or a day as a whole, behind a button in its title row. */
export function ActionMenu<Page>(props: Props<Page>) {
  // The rows word themselves, and do so anew in another language.
  return <Actions key={useLocale()} {...props} />;
}
