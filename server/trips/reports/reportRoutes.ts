/*
 * Answers what a trip costs and what is known of the safety of its countries, and takes the wish
 * for a new safety report. Nothing is made when that wish comes in: only its time is noted, and
 * the status route tells from it whether the report is still pending.
 */
import { Hono } from 'hono';
import type { Call, ServerEnv } from '../../core/backend';
import { notFound } from '../../core/refusal';
import { ownTrip, plannedTrip } from '../tripAccess';
import type { StoredTrip } from '../trips';
import { safetyAsked, safetyOf, tripFor } from './tripReports';

const OWN = '/users/:userId/user_trip_preferences/:preferenceId{\\d+}';

export const reportRoutes = new Hono<ServerEnv>();

/**
 * The lookup of the trip is passed in, so that both addresses share one answer while each keeps
 * its own rule of access.
 */
const costOf = (tripOf: (call: Call) => StoredTrip) => (call: Call) =>
  call.json(tripFor(call, tripOf(call)).cost_estimate ?? { status: 'not_available' });

reportRoutes.get(`${OWN}/cost_estimation_status`, costOf(ownTrip));
reportRoutes.get('/trips/:tripId{\\d+}/cost_estimation_status', costOf(plannedTrip));

reportRoutes.get(`${OWN}/safety_alert_status`, (call) => call.json(safetyOf(call, ownTrip(call))));

reportRoutes.post(`${OWN}/generate_safety_alert`, (call) => {
  const backend = call.get('backend');
  const trip = ownTrip(call);
  // Refused before the time is noted, as a trip without known countries would never get a report.
  if (safetyOf(call, trip).status === 'not_available') throw notFound('Safety report');
  safetyAsked(backend).set(trip.id, backend.now());
  return call.json({ status: 'pending' });
});
