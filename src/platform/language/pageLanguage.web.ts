export function showPageLanguage(language: string, rightToLeft: boolean): void {
  document.documentElement.lang = language;
  document.documentElement.dir = rightToLeft ? 'rtl' : 'ltr';
}
