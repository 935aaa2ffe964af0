/** The date passes only as the test lets it, however long a busy machine takes for what happens meanwhile. */
export const holdDate = (): void => void jest.spyOn(Date, 'now').mockReturnValue(Date.now());
