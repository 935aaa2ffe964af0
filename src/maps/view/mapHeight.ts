/** Of a map in a column, in points. */
export const MAP_HEIGHT = 300;
