// Android's views cast what JavaScript sends them: a value of the wrong type ends the app.
import { take } from './native/take.mjs';

export function createPropCheck({ views, expo, tell }) {
  return (view, props) => {
    const module = expo[view.replace('ViewManagerAdapter_', '')];
    const own = module?.view?.props ?? views[view];
    for (const [name, value] of Object.entries(props)) {
      const type = own?.[name] ?? views.RCTView[name];
      if (!type || value === null || value === undefined || typeof value === 'function') continue;
      try {
        take(`${view}.${name}`, type, value, module?.types);
      } catch (error) {
        tell('PROP', error.message);
      }
    }
  };
}
