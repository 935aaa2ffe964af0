import type { ServerOptions } from './startServer';

/** The server's settings from the environment. A wrong one is an error that says what is wrong. */
export function readSettings(env: Record<string, string | undefined>): ServerOptions {
  const number = (name: string, fallback: number, highest: number) => {
    const value = env[name]?.trim() ? Number(env[name]) : fallback;
    if (value >= 0 && value <= highest) return value;
    throw new Error(`${name} must be a number from 0 to ${highest}, not "${env[name]}".`);
  };
  const port = number('PORT', 8090, 65535);
  if (!Number.isInteger(port)) throw new Error(`PORT must be a whole number, not "${env.PORT}".`);
  return {
    port,
    host: env.HOST || undefined,
    data: env.DATA || 'build/data',
    web: env.WEB || 'build/web',
    planSeconds: number('PLAN_SECONDS', 4, 600),
    dev: env.DEV === '1' || undefined,
  };
}
