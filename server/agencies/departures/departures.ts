import type { Backend } from '../../core/backend';
import { stateOf } from '../../core/stateOf';
import { dateAt } from '../../core/dates';
import { addDays } from '../../planner/guide/calendar';
import { deskOf } from '../../trips/tripDesk';
import { tripsOf } from '../../trips/trips';
import agencies from '../agencies.json';
import type { Departure, Offer } from './departures.types';
import data from './departures.json';

const offers = data as Offer[];

interface Row {
  id: number;
  code: string;
  trip_id: number;
  from_date: string;
  to_date: string;
}

function departureOf(row: Row): Departure {
  const offer = offers.find(({ code }) => code === row.code)!;
  const agency = agencies.find(({ id }) => id === offer.agency)!;
  return {
    id: row.id,
    tripId: row.trip_id,
    from: row.from_date,
    to: row.to_date,
    offer,
    agency,
  };
}

export const departuresOf = stateOf(openDepartures);

/** The groups of the agencies. When one is back home, the next sets out under the same code. */
function openDepartures(backend: Backend) {
  const { database, now } = backend;
  database.run(`CREATE TABLE IF NOT EXISTS departures (
    id INTEGER PRIMARY KEY, code TEXT NOT NULL, trip_id INTEGER NOT NULL,
    from_date TEXT NOT NULL, to_date TEXT NOT NULL)`);

  function setOut({ code, name, query, starts_in, days }: Offer, today: string): Row {
    const from_date = addDays(today, starts_in);
    const to_date = addDays(from_date, days - 1);
    const asked = `${from_date} to ${to_date}: ${query}`;
    const trip = deskOf(backend).startEarlier({ query: asked, locale: 'en' }, null)!;
    tripsOf(backend).put({ ...trip, content: { ...trip.content, name } });
    const id = database.newId();
    database.run(
      'INSERT INTO departures VALUES (?, ?, ?, ?, ?)',
      ...[id, code, trip.id, from_date, to_date],
    );
    return { id, code, trip_id: trip.id, from_date, to_date };
  }

  const today = () => dateAt(now());

  function byCode(code: string): Departure | null {
    const offer = offers.find((one) => one.code === code.toUpperCase());
    if (!offer) return null;
    return database.together(() => {
      const last = database.get<Row>(
        'SELECT * FROM departures WHERE code = ? AND to_date >= ? ORDER BY id DESC',
        ...[offer.code, today()],
      );
      return departureOf(last ?? setOut(offer, today()));
    });
  }

  return {
    today,
    byCode,
    get(id: number): Departure | null {
      const row = database.get<Row>('SELECT * FROM departures WHERE id = ?', id);
      return row ? departureOf(row) : null;
    },
    ledBy: (email: string): Departure[] =>
      offers
        .filter(({ guide }) => guide?.email === email)
        .flatMap(({ code }) => byCode(code) ?? []),
  };
}
