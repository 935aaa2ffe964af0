import { onEachDay } from '../../doing/eachDay';
import type { Task } from '../plan';
import { asks } from './changeWords';

/** Changes each day that a request is about. "Add a museum" is one, and "more museums" are many. */
export const eachDay = (
  task: Task,
  change: Parameters<typeof onEachDay<Task>>[1],
  refusal: Parameters<typeof onEachDay>[2],
) =>
  onEachDay(
    task,
    change,
    refusal,
    asks(task.plain, 'excursion') || (asks(task.plain, 'add') && asks(task.plain, 'one')),
  );
