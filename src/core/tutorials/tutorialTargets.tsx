import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

/** Brings the view into sight, such as by scrolling. May answer what puts the screen back. */
type Reveal = () => (() => void) | void | null;

interface Target {
  view: View;
  reveal?: Reveal;
}

/** By name, the newest last: a screen may be open twice. */
const targets = new Map<string, Target[]>();

export const targetsNamed = (name: string): readonly Target[] => targets.get(name) ?? [];

/** The `ref` of a view that tutorials can point at. Costs nothing until one does. */
export const useTutorialTarget = (name: string, reveal?: Reveal) => {
  let target: Target | null = null;
  // Answers no clean-up: in the browser, views never run it, and every screen would stay in memory.
  return (view: View | null): void => {
    const others = targetsNamed(name).filter((one) => one !== target);
    target = view && { view, reveal };
    targets.set(name, target ? [...others, target] : others);
  };
};

type Props = {
  name: string;
  reveal?: Reveal;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** What is marked keeps to its line as it would without the mark. */
const FITS: ViewStyle = { maxWidth: '100%' };

/** For what has no view of its own to mark. */
export const TutorialTarget = ({ name, reveal, style, children }: Props) => (
  <View ref={useTutorialTarget(name, reveal)} collapsable={false} style={[FITS, style]}>
    {children}
  </View>
);
