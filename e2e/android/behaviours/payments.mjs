// The sheet in which one pays by card. The local backend stands in for the company that charges it.
export default function payments({ config, front, network }) {
  let isConfigured = false;
  let secret = null;
  /** Of the sheet that is open. */
  let close = null;

  const StripeSdk = {
    initialise: async () => void (isConfigured = true),
    async initPaymentSheet({ paymentIntentClientSecret }) {
      if (!isConfigured) throw new Error('PaymentConfiguration was not initialized');
      secret = paymentIntentClientSecret;
      return {};
    },
    async presentPaymentSheet() {
      // The library keeps the app awake behind it.
      front.begin(StripeSdk);
      const ending = await front.behind(new Promise((done) => (close = done)));
      front.end(StripeSdk);
      return ending;
    },
  };
  return {
    steering: {
      /** Answers whether there was a sheet to do it in. */
      async payByCard() {
        if (!close) return false;
        const address = `${config.extra.apiUrl}/card_payments/${secret}/charge`;
        const { statusCode } = await network.ask(address, { method: 'POST' });
        if (statusCode !== 200) throw new Error(`Charging the card: ${statusCode}`);
        close({});
        close = null;
        return true;
      },
    },
    turbo: { StripeSdk },
  };
}
