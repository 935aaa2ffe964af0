/*
 * Wraps a part of the itinerary in a view and, when told to, makes it a target of the tutorial.
 * Revealing the target hands that view to the screen.
 */
import { type ReactNode, useRef } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { TutorialTarget } from '@/core/tutorials/tutorialTargets';

type ItineraryTutorialPart = 'day' | 'modifyDay' | 'reorder' | 'addStop';

type Props = {
  name: ItineraryTutorialPart;
  when: boolean;
  onReveal?: (part: View) => void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** What the tutorial of the screen points at: "modify.day" and so on, on the first day. */
export function TutorialPart({ name, when, onReveal, style, children }: Props) {
  // The view must not be collapsed: Android may drop a view that only does layout, and the ref
  // would then have nothing native to measure.
  const view = useRef<View>(null);
  return (
    <View ref={view} collapsable={false} style={style}>
      {when ? (
        <TutorialTarget
          name={`modify.${name}`}
          reveal={() => view.current && onReveal?.(view.current)}
        >
          {children}
        </TutorialTarget>
      ) : (
        children
      )}
    </View>
  );
}
