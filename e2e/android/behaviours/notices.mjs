// Notices and alarms. The system rings them, also when the app has ended.
const PRESSED = 'expo.modules.notifications.actions.DEFAULT';
/** So long an open app may think about what to do with a notice. */
const PATIENCE = 3000;
/** Timers can't wait much longer. */
const WEEK = 7 * 24 * 3600 * 1000;

/** A notice as JavaScript gets it back. */
function described({ identifier, content: { data, ...content }, trigger }) {
  const { channelId, timestamp: value } = trigger ?? {};
  const time = value && { type: 'date', repeats: false, value };
  const dataString = data && { dataString: JSON.stringify(data) };
  return { identifier, trigger: { channelId, ...time }, content: { ...content, ...dataString } };
}
const plain = ({ identifier: id, content: { title, body }, trigger }) => {
  return { id, title, body, at: trigger?.timestamp };
};

export default function notices({ front, phone, sender, storage, tell, timers }) {
  const { waiting, shown, channels, settings } = storage.kept;
  const tells = sender('ExpoNotificationsEmitter');
  const asks = sender('ExpoNotificationsHandlerModule');
  const isAllowed = () => settings.notices ?? true;
  const undecided = new Map();

  function show(request) {
    const { identifier, content, trigger } = request;
    if (!isAllowed()) return false;
    if (!channels[trigger?.channelId])
      tell('NOTICE', `there is no channel ${trigger?.channelId}: it comes without its sound`);
    shown[identifier] = { ...request, date: Date.now() };
    tell('notice', `${content.title} | ${content.body}`);
    return true;
  }
  /** An open app decides itself what is shown. Answers whether it is. */
  function arrive(request) {
    if (!phone.inFront || front.isStarting()) return show(request);
    const id = request.identifier;
    const notification = { request: described(request), date: Date.now() };
    tells('onDidReceiveNotification', notification);
    asks('onHandleNotification', { id, notification });
    return new Promise((done) => {
      const decide = (isShown) => {
        timers.clearTimeout(late);
        undecided.delete(id);
        done(isShown && show(request));
      };
      const late = timers.setTimeout(() => {
        tell('NOTICE', `the app didn't decide in time about "${request.content.title}"`);
        decide(false);
      }, PATIENCE);
      undecided.set(id, decide);
    });
  }
  function ringNotice(id) {
    const request = waiting[id];
    delete waiting[id];
    return request ? arrive(request) : false;
  }
  function arm(request) {
    const { identifier, trigger } = request;
    const left = trigger.timestamp - Date.now();
    if (waiting[identifier] !== request) return;
    if (left > 0) timers.setTimeout(arm, Math.min(left, WEEK), request);
    else void ringNotice(identifier);
  }
  Object.values(waiting).forEach(arm);

  let last = null;
  let hasStartedApp = false;
  function pressNotice(id, button) {
    // One that rang while the app was ended may start it.
    if (front.isStarting()) ringNotice(id);
    const notice = shown[id];
    if (!notice) throw new Error(`No notice is shown as ${id}`);
    // After a press on one of its buttons it stays.
    if (!button) delete shown[id];
    const notification = { request: described(notice), date: notice.date };
    last = { actionIdentifier: button ?? PRESSED, notification };
    if (front.isStarting()) return void (hasStartedApp = true);
    tells('onDidReceiveNotificationResponse', last);
    front.active(true);
  }

  const permission = () => {
    const granted = isAllowed();
    return { status: granted ? 'granted' : 'denied', granted, canAskAgain: granted };
  };
  return {
    steering: {
      /** What is armed on this phone and what it shows now. */
      notices() {
        const all = Object.values(waiting).map(plain);
        all.sort((one, other) => one.at - other.at);
        return { waiting: all, shown: Object.values(shown).map(plain) };
      },
      /** Shows an armed notice before its time. Answers whether the app lets it be seen. */
      ringNotice,
      pressNotice,
      allowNotices: (on) => void (settings.notices = on),
      /** Whether notices ring to the minute, or some minutes late. */
      allowExactAlarms: (on) => void (settings.exactAlarms = on),
    },
    expo: {
      ExpoNotificationScheduler: {
        scheduleNotificationAsync(identifier, content, trigger) {
          const request = { identifier, content, trigger };
          delete waiting[identifier];
          if (trigger?.type !== 'date') void arrive(request);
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
          undecided.get(id)(shouldShowBanner || shouldShowList);
        },
      },
      ExpoNotificationPresenter: {
        dismissAllNotificationsAsync: () => Object.keys(shown).forEach((id) => delete shown[id]),
        dismissNotificationAsync: (id) => void delete shown[id],
      },
      ExpoNotificationChannelManager: {
        setNotificationChannelAsync: (id, channel) => (channels[id] = { id, ...channel }),
      },
      ExpoNotificationsEmitter: {
        getLastNotificationResponse() {
          // The press that started the app is also told as an event.
          if (hasStartedApp) tells('onDidReceiveNotificationResponse', last);
          hasStartedApp = false;
          return last;
        },
      },
      ExpoNotificationPermissionsModule: {
        getPermissionsAsync: permission,
        requestPermissionsAsync: permission,
      },
      ExactAlarms: { allowed: () => settings.exactAlarms ?? true },
    },
  };
}
