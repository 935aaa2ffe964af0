import { type Action, ActionMenu } from '../frame/ActionMenu';
import { modifyAction } from '../frame/modifyAction';
import type { BlockProps } from '../frame/tripPage.types';
import type { DayPage } from './day.types';

/** The menu of a day, which shows as soon as it has something. A new action is a new line here. */
const dayActions: Action<DayPage>[] = [modifyAction];

export const DayMenu = ({ page, buttonKind }: BlockProps<DayPage>) => (
  <ActionMenu page={page} buttonKind={buttonKind} actions={dayActions} />
);
