/** Tells the page that the app stands in which language it speaks. A phone has no such page. */
export const showPageLanguage = (_language: string, _rightToLeft: boolean): void => {};
