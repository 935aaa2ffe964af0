/** Where a row that counts the others would stand for one alone, that one shows in its place. */
export const firstRows = <Row>(rows: readonly Row[], most: number): readonly Row[] =>
  rows.length > most + 1 ? rows.slice(0, most) : rows;
