import { useWindowDimensions } from 'react-native';

/** Enough of the map stays in sight to see which marker a sheet is about. */
export const useMarkerSheetHeight = () => Math.round(0.62 * useWindowDimensions().height);
