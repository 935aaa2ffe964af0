// Services that other companies run: signing in, and push messages.
export default function accounts({ front, phone, storage, timers }) {
  const tells = (event, body) => void timers.setTimeout(() => phone.tellListeners(event, body), 1);

  let isConfigured = false;
  const RNGoogleSignin = {
    getConstants: () => ({ SIGN_IN_CANCELLED: '12501', IN_PROGRESS: 'ASYNC_OP_IN_PROGRESS' }),
    playServicesAvailable: async () => true,
    configure: async () => void (isConfigured = true),
    async signIn() {
      if (!isConfigured) throw new Error('apiClient is null - call configure() first');
      const { person: name } = phone;
      const email = `${name}@example.com`;
      return { idToken: `local:${email}:${name}`, scopes: [], user: { id: '1', email, name } };
    },
  };

  const { settings } = storage.kept;
  const undecided = new Map();
  const pressed = [];
  let hearsPresses = false;
  // A press that started the app waits for its listener.
  const tellPresses = () => {
    for (const notification of hearsPresses ? pressed.splice(0) : [])
      tells('OneSignal.onNotificationClicked', { notification, result: {} });
  };
  const setAccount = (id) => {
    settings.pushAccount = id;
    tells('OneSignal.onUserStateChanged', { current: { externalId: id } });
  };
  const OneSignal = {
    login: setAccount,
    logout: () => setAccount(null),
    getExternalId: async () => settings.pushAccount ?? null,
    requestNotificationPermission: async () => settings.notices ?? true,
    addNotificationClickListener() {
      hearsPresses = true;
      tellPresses();
    },
    displayNotification: (id) => undecided.get(id)(true),
    preventDefault: (id) => undecided.get(id)(false),
  };
  return {
    steering: {
      /** Who signs in with Google. */
      googleAccount: (name) => void (phone.person = name),
      /** A notification with the backend's data, tapped or not. Answers whether the phone shows it. */
      async push(additionalData, { tapped = false } = {}) {
        const notificationId = String(undecided.size);
        const notification = { notificationId, title: 'Push', body: '', additionalData };
        if (tapped) {
          pressed.push(notification);
          tellPresses();
          front.active(true);
        }
        if (tapped || !phone.inFront) return true;
        tells('OneSignal.onNotificationWillDisplay', notification);
        return new Promise((done) => undecided.set(notificationId, done));
      },
    },
    turbo: { RNGoogleSignin, OneSignal },
  };
}
