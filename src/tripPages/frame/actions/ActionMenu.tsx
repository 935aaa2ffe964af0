import { useLocale, useTexts } from '@/core/texts/useTexts';
import { MenuButton } from '@/core/ui/MenuButton';

import { frameTexts } from '../frameTexts';
import type { BlockProps } from '../tripPage.types';
import type { Action } from './action.types';
import { useActions } from './useActions';

type Props<Page> = Omit<BlockProps<Page>, 'awake'> & {
  actions: readonly Action<Page>[];
  onOpen?: () => void;
};

function Actions<Page>({ page, buttonKind, actions, onOpen }: Props<Page>) {
  const t = useTexts(frameTexts);
  const { items, sheet } = useActions(page, actions, 'menu');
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
      {sheet}
    </>
  );
}

/** What can be done with a trip or a day as a whole, behind a button in its title row. */
export function ActionMenu<Page>(props: Props<Page>) {
  // The rows word themselves, and do so anew in another language.
  return <Actions key={useLocale()} {...props} />;
}
