/** The assistant's name, the same in every language. */
export const NUVI = 'Nuvi';

/** What the assistant is drawn doing. */
export const NUVI_ACTIVITIES = ['laptop', 'map', 'notebook'] as const;
export type NuviActivity = (typeof NUVI_ACTIVITIES)[number];

export const NUVI_FLOW_ACTIVITY = {
  /** A trip is planned in one go. */
  plan: 'map',
  /** A long trip is written chapter by chapter. */
  longPlan: 'notebook',
  /** A saved trip is changed. */
  modify: 'laptop',
} as const satisfies Record<string, NuviActivity>;

/** After this long a plan counts as slow. */
export const NUVI_PLAN_SLOW_MS = 45_000;

/** The same picture for the whole life of a run: its id, hashed by 32-bit FNV-1a. */
export function pickNuviActivity(runId: string | number | null | undefined): NuviActivity {
  const text = String(runId ?? '');
  let hash = 2166136261;
  for (let i = 0; i < text.length; i++) {
    hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  }
  return NUVI_ACTIVITIES[(hash >>> 0) % NUVI_ACTIVITIES.length];
}
