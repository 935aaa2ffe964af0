/** Arabic, Persian and wide digits as those from 0 to 9. The text keeps its length. */
export const withPlainDigits = (text: string) =>
  text.replace(/[٠-٩۰-۹０-９]/g, (digit) => String.fromCharCode(48 + (digit.charCodeAt(0) & 15)));
