/** Time passes only as the test lets it, however long a busy machine takes for what happens meanwhile. */
export function holdTime(): void {
  jest.spyOn(Date, 'now').mockReturnValue(Date.now());
  jest.spyOn(performance, 'now').mockReturnValue(performance.now());
}
