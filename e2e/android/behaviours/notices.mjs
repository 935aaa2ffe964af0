// Notices and alarms. The system rings them, also when the app has ended.
import { granted } from './granted.mjs';

const PRESSED = 'expo.modules.notifications.actions.DEFAULT';
/** So long an open app may think about what to do with a notice. */
const PATIENCE = 3000;

/** A notice as JavaScript gets it back. */
function described({ identifier, content: { data, ...content }, trigger }) {
  // A notice without a timestamp gets no `time` fields, since spreading undefined adds nothing.
  const { channelId, timestamp: value } = trigger ?? {};
  const time = value && { type: 'date', repeats: false, value };
  // `data` leaves the content as an object and comes back as JSON text, or not at all if there was
  // none.
  const dataString = data && { dataString: JSON.stringify(data) };
  return { identifier, trigger: { channelId, ...time }, content: { ...content, ...dataString } };
}
const arrived = (notice) => ({ request: described(notice), date: notice.date });
const plain = ({ identifier: id, content: { title, body }, trigger }) => {
  return { id, title, body, at: trigger?.timestamp };
};

export default function notices({ front, phone, sender, storage, tell, timers }) {
  // These are the kept objects themselves, shared with storage. Entries are added and deleted in
  // place; a new object put in their stead would not be kept.
  const { waiting, shown, channels } = storage.kept;
  const tells = sender('ExpoNotificationsEmitter');
  const asks = sender('ExpoNotificationsHandlerModule');
  // By identifier, the function that takes the app's decision. An entry lives until the app
  // decides or PATIENCE runs out.
  const undecided = new Map();

  // A missing channel is reported, but the notice is shown all the same. One with the same
  // identifier is replaced.
  function show(request) {
    const { identifier, content, trigger } = request;
    if (!channels[trigger?.channelId])
      tell('NOTICE', `there is no channel ${trigger?.channelId}: it comes without its sound`);
    shown[identifier] = { ...request, date: Date.now() };
    tell('notice', `${content.title} | ${content.body}`);
  }
  // Behind another app, or while this one is still starting, nobody is asked and the notice is
  // shown straight away.
  function arrive(request) {
    if (!phone.inFront || front.isStarting()) return show(request);
    // An open app decides itself whether it is shown.
    const id = request.identifier;
    const notification = { request: described(request), date: Date.now() };
    tells('onDidReceiveNotification', notification);
    asks('onHandleNotification', { id, notification });
    // After 3000 ms without a decision the notice is dropped unshown, and an answer after that
    // throws in `handleNotificationAsync`.
    const late = timers.setTimeout(() => {
      undecided.delete(id);
      tell('NOTICE', `the app didn't decide in time about "${request.content.title}"`);
    }, PATIENCE);
    undecided.set(id, (isShown) => {
      timers.clearTimeout(late);
      undecided.delete(id);
      if (isShown) show(request);
    });
  }
  // Leaves `waiting` before it arrives, so it rings once. An identifier that isn't waiting does
  // nothing.
  function ring(id) {
    const request = waiting[id];
    delete waiting[id];
    if (request) arrive(request);
  }
  function arm(request) {
    const { identifier, trigger } = request;
    // Timers are never cleared; the comparison makes outdated ones harmless. If 'a' is set for ten
    // and then again for eleven, the timer at ten finds another request under 'a' and stays
    // silent. A cancelled one finds nothing.
    const ringIfArmed = () => void (waiting[identifier] === request && ring(identifier));
    timers.setTimeout(ringIfArmed, trigger.timestamp - Date.now());
  }
  // Arms again what storage still holds from before this start. Where the time has passed
  // meanwhile the delay is negative, so it rings as soon as the timers run.
  Object.values(waiting).forEach(arm);

  let last = null;
  let hasStartedApp = false;
  function pressNotice(id) {
    // One that rang while the app was ended may start it.
    if (front.isStarting()) ring(id);
    const notice = shown[id];
    if (!notice) throw new Error(`No notice is shown as ${id}`);
    delete shown[id];
    // Kept after the press, for `getLastNotificationResponse`.
    last = { actionIdentifier: PRESSED, notification: arrived(notice) };
    // The app isn't listening yet, so the event waits until it asks for the last response.
    if (front.isStarting()) return void (hasStartedApp = true);
    tells('onDidReceiveNotificationResponse', last);
    front.active(true);
  }

  return {
    steering: {
      /** What is armed on this phone and what it shows now. */
      notices() {
        const all = Object.values(waiting).map(plain);
        // Earliest first.
        all.sort((one, other) => one.at - other.at);
        return { waiting: all, shown: Object.values(shown).map(plain) };
      },
      pressNotice,
    },
    expo: {
      ExpoNotificationScheduler: {
        scheduleNotificationAsync(identifier, content, trigger) {
          // `waiting` and `arm` must get this very object, because the timer compares by identity.
          const request = { identifier, content, trigger };
          // An identifier stands for one request only: the earlier one goes even if the new one
          // arrives at once or is already over.
          delete waiting[identifier];
          if (trigger?.type !== 'date') arrive(request);
          // One whose time is over never rings, and the phone says that all is well.
          else if (trigger.timestamp >= Date.now()) arm((waiting[identifier] = request));
          return identifier;
        },
        getAllScheduledNotificationsAsync: () => Object.values(waiting).map(described),
        cancelScheduledNotificationAsync: (id) => void delete waiting[id],
      },
      ExpoNotificationsHandlerModule: {
        handleNotificationAsync(id, { shouldShowBanner, shouldShowList }) {
          if (!undecided.has(id)) throw new Error(`${id} has already been handled.`);
          // Either way of showing is enough. The function also stops the timer and removes its own
          // entry, so a second answer for the same notice throws.
          undecided.get(id)(shouldShowBanner || shouldShowList);
        },
      },
      ExpoNotificationPresenter: {
        getPresentedNotificationsAsync: () => Object.values(shown).map(arrived),
        dismissAllNotificationsAsync: () => Object.keys(shown).forEach((id) => delete shown[id]),
        dismissNotificationAsync: (id) => void delete shown[id],
      },
      ExpoNotificationChannelManager: {
        setNotificationChannelAsync: (id, channel) => (channels[id] = { id, ...channel }),
      },
      ExpoNotificationsEmitter: {
        // The event goes out only on the first call after such a start, but the response itself is
        // answered every time, or null if nothing was pressed.
        getLastNotificationResponse() {
          // The press that started the app is also told as an event.
          if (hasStartedApp) tells('onDidReceiveNotificationResponse', last);
          hasStartedApp = false;
          return last;
        },
      },
      ExpoNotificationPermissionsModule: {
        getPermissionsAsync: granted,
        requestPermissionsAsync: granted,
      },
      ExactAlarms: { allowed: () => true },
    },
  };
}
