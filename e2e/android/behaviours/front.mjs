// Which app is in front. Behind another one, the timers of this one's JavaScript stand still.
export function createFront({ emit, phone, timers }) {
  phone.state ??= 'active';
  phone.inFront = phone.state === 'active';
  const listeners = new Set();
  /** What the system has the app do without a screen. Meanwhile its timers run. */
  const tasks = new Set();
  const isAwake = () => phone.inFront || tasks.size > 0;

  const late = new Map();
  const runLate = (id) => {
    const run = late.get(id);
    if (!run || !isAwake()) return;
    late.delete(id);
    run();
  };
  const wake = () => late.forEach((_, id) => timers.setTimeout(runLate, 0, id));
  const patient =
    (start) =>
    (fn, ms, ...args) => {
      const run = () => fn(...args);
      const id = start(() => (isAwake() ? run() : late.set(id, run)), ms);
      return id;
    };
  const forget = (id) => {
    late.delete(id);
    timers.clearTimeout(id);
  };

  /** What is done to the phone before the app runs, starts it. */
  let isStarting = true;
  timers.setTimeout(() => (isStarting = false), 0);

  phone.goes = (state) => {
    if (state === phone.state) return;
    phone.state = state;
    phone.inFront = state === 'active';
    emit('appStateDidChange', { app_state: state });
    listeners.forEach((listener) => listener());
    if (phone.inFront) wake();
  };
  /** The traveller leaves the app for another one, or comes back. */
  function active(on) {
    phone.goes(on ? 'active' : 'background');
    if (on) phone.showScreen();
  }
  return {
    active,
    /** A screen that isn't the app's lies over it until there is an answer. */
    async behind(answer) {
      phone.goes('background');
      const given = await answer;
      phone.goes('active');
      return given;
    },
    isStarting: () => isStarting,
    onChange: (listener) => listeners.add(listener),
    begin(task) {
      tasks.add(task);
      wake();
    },
    end: (task) => tasks.delete(task),
    timers: {
      setTimeout: patient(timers.setTimeout),
      setInterval: patient(timers.setInterval),
      clearTimeout: forget,
      clearInterval: forget,
    },
    steering: { active },
    turbo: {
      AppState: {
        getConstants: () => ({ initialAppState: phone.state }),
        getCurrentAppState: (done) => done({ app_state: phone.state }),
      },
    },
    expo: { PatientTimer: { wait: (ms) => new Promise((done) => timers.setTimeout(done, ms)) } },
  };
}
