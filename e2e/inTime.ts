/** Only a failure waits as long as this, so that a busy machine is none. */
export const PATIENCE = 120_000;

/** What takes longer hangs. The error says where, since it is made as the work begins. */
export async function inTime<T>(wish: string, work: Promise<T>): Promise<T> {
  const late = new Error(`Waited in vain for ${wish}`);
  let timer: ReturnType<typeof setTimeout> | undefined;
  const end = new Promise<never>((_, fail) => (timer = setTimeout(fail, PATIENCE, late)));
  return Promise.race([work, end]).finally(() => clearTimeout(timer));
}
