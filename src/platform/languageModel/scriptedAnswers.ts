export type ScriptedAnswer = string | { error: string };

/** What the model of the browser form is told to say next, in place of its own words. */
export const scriptedAnswers: ScriptedAnswer[] = [];
