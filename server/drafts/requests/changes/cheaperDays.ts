import { asks } from '../words/changeWords';
import type { Change } from '../plan';
import { withCheaperStops } from '../../doing/cheaperStops';

export const cheaperDays: Change = (task) =>
  asks(task.plain, 'cheaper') ? withCheaperStops(task) : null;
