/*
 * Ties one navigation engine to the life of a view: the engine is built at the first render,
 * follows the journey it is given and stops when the view goes.
 */
import { useEffect, useState } from 'react';

import { useStore } from '@/core/tools/useStore';
import { keepAwake } from '@/platform/screen/keepAwake';
import { location } from '@/platform/location/location';
import { vibrate } from '@/platform/notices/vibration';

import { createNavigationEngine, type Journey } from './navigationEngine';

const createAppEngine = () =>
  createNavigationEngine({
    location,
    onOffRoute: () => vibrate(200),
    onArrival: () => vibrate([0, 500, 200, 500]),
  });

/** Leads along a route as long as the view is there, with the screen on. */
export function useNavigation(journey: Journey) {
  const [engine] = useState(createAppEngine);
  // Effects run in the order they stand, so the engine has its journey before it starts. Another
  // journey goes to the same engine without a restart.
  useEffect(() => engine.follow(journey), [engine, journey]);
  useEffect(() => {
    void engine.start();
    return engine.stop;
  }, [engine]);
  useEffect(() => keepAwake('navigation'), []);
  return { engine, state: useStore(engine) };
}
