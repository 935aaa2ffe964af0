/*
 * Suits the tables to the diets that a text names. A wish to add food goes to moreFood with a task
 * narrowed by eatingOnly; the rest goes to withTablesFor.
 */
import { dietNotes } from '../../../planner/days/dietNotes';
import { readDiets } from '../../../planner/reading/readDiets';
import { tell } from '../../../planner/words/said';
import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { moreFood } from './moreFood';
import type { Change } from '../plan';
import { eatingOnly, withTablesFor } from '../../doing/tablesFor';

/** "We are vegetarian" */
export const otherTables: Change = (task) => {
  const { plain, words } = task;
  const { diets } = readDiets(plain);
  const { inPlan, others } = placesNamed(task);
  if (!diets.length || inPlan.length || others.length) return null;
  if (asks(plain, 'add', 'more')) {
    const fed = moreFood(eatingOnly(task, diets));
    const told = dietNotes(diets).map((note) => tell(note, words));
    // Notes on the diets go with a new plan, not with a refusal. If moreFood gives null,
    // withTablesFor takes over.
    if (fed) return 'plan' in fed ? { ...fed, told } : fed;
  }
  return withTablesFor(task, diets);
};
