export const showPageLanguage = (): void => {};
