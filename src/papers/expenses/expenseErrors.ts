const LOAD_ERRORS = ['load_failed', 'load_failed_offline', 'load_failed_auth'] as const;
const ERRORS = [
  ...LOAD_ERRORS,
  'save_failed',
  'upload_failed',
  'delete_failed',
  'file_too_large',
  'type_not_allowed',
  'amount_required',
  'keep_failed',
] as const;

/** What has a text of ours. The backend says some of them, too; anything else it says is shown as it is. */
export const expenseError = (error: string | null) => ERRORS.find((known) => known === error);

export const canLoadAgain = (error: string | null): boolean =>
  LOAD_ERRORS.some((known) => known === error);
