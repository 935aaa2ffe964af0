export interface Hour {
  /** In minutes after midnight. */
  at: number;
  /** "20:00" and "8 pm", and not "eight" */
  isExact: boolean;
}

export const NOON = 720;
