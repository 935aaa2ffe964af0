/** The runs of a text that marks words with **two stars**, in order. */
export const boldParts = (text: string): { text: string; bold: boolean }[] =>
  text
    .split(/\*\*([^*]+)\*\*/)
    .map((part, i) => ({ text: part, bold: i % 2 === 1 }))
    .filter((part) => part.text !== '');
