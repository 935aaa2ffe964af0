import { useState } from 'react';

import type { MenuItem } from '@/core/ui/Menu';

import type { Action, ActionHost } from './action.types';

/** An action as its host draws it. */
export interface ShownAction extends MenuItem {
  count?: number;
  isDone?: boolean;
  isMain?: boolean;
  tutorialTarget?: string;
}

/** Those of the actions that a page has at this place, and the sheet that one of them has opened. */
export function useActions<Page>(page: Page, actions: readonly Action<Page>[], host: ActionHost) {
  const [sheet, setSheet] = useState({ key: '', visible: false });
  const items = actions
    .filter(({ when }) => when(page, host))
    .map((action): ShownAction => ({
      key: action.key,
      icon: typeof action.icon === 'function' ? action.icon(page) : action.icon,
      color: action.color,
      label: action.label(page),
      disabled: action.disabled?.(page),
      count: action.count?.(page),
      isDone: action.isDone?.(page),
      isMain: action.isMain?.(page),
      tutorialTarget: action.tutorialTarget,
      onPress: () =>
        'press' in action ? action.press(page) : setSheet({ key: action.key, visible: true }),
    }));
  const opened = actions.find(({ key }) => key === sheet.key);
  return {
    items,
    /** To be placed in the view. */
    sheet: opened && 'Sheet' in opened && (
      <opened.Sheet
        page={page}
        visible={sheet.visible}
        onClose={() => setSheet({ ...sheet, visible: false })}
        onReopen={() => setSheet({ ...sheet, visible: true })}
      />
    ),
  };
}
