export const keepAwake = (_reason: string) => (): void => undefined;
