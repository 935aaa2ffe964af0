/*
 * Feeds in offers as suppliers may write them, and checks which ones come through and at what
 * price.
 */
import { type FlightAnswer, readFlightOffers } from './readFlightOffers';

const segments = [{ carrierCode: 'TP' }];
const offer = (price: FlightAnswer['price'], itineraries: object[] = [{ segments }]) =>
  ({ id: '1', price, itineraries }) as FlightAnswer;

test('prices become numbers with all fees, and what can’t be shown is left out', () => {
  // Two of six remain: the first takes grandTotal over total, the second gets USD for want of a
  // currency. The others lack a readable price, a segment or any way.
  const offers = readFlightOffers([
    offer({ total: '99.5', grandTotal: '120.25', currency: 'EUR' }),
    offer({ total: 80 }),
    offer({ total: 'soon' }),
    offer(null),
    offer({ total: 80 }, [{ segments }, { segments: [] }]),
    offer({ total: 80 }, []),
  ]);
  expect(offers.map(({ price }) => price)).toEqual([
    { total: 120.25, currency: 'EUR' },
    { total: 80, currency: 'USD' },
  ]);
  expect(readFlightOffers(undefined)).toEqual([]);
});
