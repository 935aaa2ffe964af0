// The sheet in which one pays by card. The local backend stands in for the company that charges it.
export default function payments({ config, front, network, phone }) {
  let isReady = false;
  let secret = null;
  /** Of the sheet that is open. */
  let close = null;

  const charge = () =>
    new Promise((done, fail) => {
      const address = `${config.extra.apiUrl}/card_payments/${secret}/charge`;
      const answered = ({ statusCode }) =>
        statusCode === 200 ? done() : fail(new Error(`Charging the card: ${statusCode}`));
      network.open(address, { method: 'POST' }, answered).on('error', fail).end();
    });

  const StripeSdk = {
    initialise: async () => void (isReady = true),
    async initPaymentSheet({ paymentIntentClientSecret }) {
      if (!isReady) throw new Error('PaymentConfiguration was not initialized');
      secret = paymentIntentClientSecret;
      return {};
    },
    /** For the system it is another screen, behind which the library keeps the app awake. */
    presentPaymentSheet() {
      front.begin(StripeSdk);
      phone.goes('background');
      return new Promise((done) => (close = done));
    },
  };
  return {
    steering: {
      /** Answers whether there was a sheet to do it in. */
      async payByCard() {
        if (!close) return false;
        await charge();
        close({});
        close = null;
        front.end(StripeSdk);
        phone.goes('active');
        return true;
      },
    },
    turbo: { StripeSdk },
  };
}
