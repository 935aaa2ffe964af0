/** Lets everything go on that waits for nothing from outside. */
export async function turns(count = 50): Promise<void> {
  for (let i = 0; i < count; i++) await new Promise((done) => setImmediate(done));
}
