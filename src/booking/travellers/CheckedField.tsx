import { createContext, type ReactNode, useContext, useEffect, useRef } from 'react';
import { View } from 'react-native';

/** Brings a part of the form into sight. */
export const Reveal = createContext<(anchor: () => View | null) => void>(() => undefined);

/** Counts up with each press of "Pay" for which this is the first field that is wrong. */
type Props = { wanted: number; children: ReactNode };

export function CheckedField({ wanted, children }: Props) {
  const reveal = useContext(Reveal);
  const anchor = useRef<View>(null);
  useEffect(() => {
    if (wanted) reveal(() => anchor.current);
  }, [reveal, wanted]);
  return (
    <View ref={anchor} collapsable={false}>
      {children}
    </View>
  );
}
