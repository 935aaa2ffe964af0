/** In a file of its own: the app looks at it at every start, and loads the rest when something waits. */
export const EXPENSE_QUEUE_KEY = '@trip_expense_queue';
