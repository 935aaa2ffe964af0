/** What a gesture tells from its first touch to its end. */
export function stepsOf(kind, handlerTag, target) {
  const place = { x: 100, y: 100, absoluteX: 100, absoluteY: 100, focalX: 100, focalY: 100 };
  const still = {
    ...place,
    handlerTag,
    target,
    pointerType: 0,
    duration: 20,
    anchorX: 100,
    anchorY: 100,
    numberOfPointers: kind.startsWith('Pinch') ? 2 : 1,
  };
  // `far` is one distance for every direction, and the scale follows from it: 20 gives 1.2, and
  // -30 gives 0.7.
  const moved = (far) => ({
    ...still,
    translationX: far,
    translationY: far,
    velocityX: far,
    velocityY: far,
    velocity: 0.1,
    scale: 1 + far / 100,
  });
  const [UNDETERMINED, BEGAN, ACTIVE, END] = [0, 2, 4, 5];
  const changes = (far, oldState, state) => [
    'onGestureHandlerStateChange',
    { ...moved(far), oldState, state },
  ];
  const moves = (far) => ['onGestureHandlerEvent', { ...moved(far), state: ACTIVE }];
  // The old state of each change is the state that came before it, and the end repeats the -30 of
  // the last move, so the gesture ends where it last was.
  return [
    changes(0, UNDETERMINED, BEGAN),
    changes(5, BEGAN, ACTIVE),
    moves(20),
    moves(-30),
    changes(-30, ACTIVE, END),
  ];
}
