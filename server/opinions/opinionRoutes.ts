import { Hono } from 'hono';
import { LONGEST_OPINION } from '../../src/records/opinion';
import type { Call, ServerEnv } from '../core/backend';
import { fullAccount, idParam, jsonBody, textField } from '../core/caller';
import { once } from '../core/once';
import { notFound, Refusal } from '../core/refusal';
import { ownDay, ownRow } from '../trips/stops/stopRoutes';
import { tripsOf } from '../trips/trips';
import { opinionsOf } from './opinions';

export const opinionRoutes = new Hono<ServerEnv>();

const PLACE = '/destinations/:placeId{\\d+}';
const COMMENT = `${PLACE}/comments/:commentId{\\d+}`;
const MOST_PLACES = 50;

function opinions(call: Call) {
  const all = opinionsOf(call.get('backend'));
  all.begin();
  return all;
}
const placeOf = (call: Call) => idParam(call, 'placeId');

const askedPlaces = (call: Call): number[] =>
  (call.req.query('ids') ?? '')
    .split(',')
    .map(Number)
    .filter(Number.isInteger)
    .slice(0, MOST_PLACES);

opinionRoutes.get('/destinations/bulk_votes', (call) => {
  const userId = call.get('account')?.id;
  const votes = askedPlaces(call).map((id) => [id, opinions(call).votes(id, userId)]);
  return call.json({ votes: Object.fromEntries(votes) });
});

opinionRoutes.get('/destinations/bulk_comment_counts', (call) => {
  const counts = askedPlaces(call).map((id) => [id, opinions(call).commentCount(id)]);
  return call.json({ comment_counts: Object.fromEntries(counts) });
});

function votesNow(call: Call) {
  const { current_user_vote: _own, ...counts } = opinions(call).votes(placeOf(call));
  return call.json({ success: true, ...counts });
}

opinionRoutes.post(`${PLACE}/votes`, async (call) => {
  const { id } = fullAccount(call);
  const sent = (await jsonBody(call)).destination_vote as { vote_type?: unknown } | undefined;
  const vote = sent?.vote_type;
  if (vote !== 'up' && vote !== 'down') throw new Refusal(422, 'A vote is up or down');
  opinions(call).vote(placeOf(call), id, vote);
  return votesNow(call);
});

opinionRoutes.delete(`${PLACE}/votes/0`, (call) => {
  opinions(call).takeBack(placeOf(call), fullAccount(call).id);
  return votesNow(call);
});

async function sentComment(call: Call) {
  const sent = ((await jsonBody(call)).destination_comment ?? {}) as Record<string, unknown>;
  const body = textField(sent, 'body');
  if (!body.trim()) throw new Refusal(422, 'A comment needs words');
  if (body.length > LONGEST_OPINION) throw new Refusal(422, 'This comment is too long');
  return { body, parent: typeof sent.parent_id === 'number' ? sent.parent_id : null };
}

function commentAt(call: Call, id: number) {
  const comment = opinions(call).comment(id);
  if (comment?.place_id !== placeOf(call)) throw notFound('Comment');
  return comment;
}

/** Others' comments can't be changed. */
function ownComment(call: Call): number {
  const { id: userId } = fullAccount(call);
  const { id, user_id } = commentAt(call, idParam(call, 'commentId'));
  if (user_id !== userId) throw new Refusal(403, 'Only its author can change a comment');
  return id;
}

opinionRoutes.get(`${PLACE}/comments`, (call) =>
  call.json({ comments: opinions(call).comments(placeOf(call)) }),
);

opinionRoutes.post(`${PLACE}/comments`, once, async (call) => {
  const author = fullAccount(call);
  const { body, parent } = await sentComment(call);
  if (parent !== null) commentAt(call, parent);
  const clientKey = textField(await jsonBody(call), 'client_key');
  opinions(call).write(placeOf(call), author, body, parent, clientKey);
  return call.json({ success: true }, 201);
});

opinionRoutes.patch(COMMENT, async (call) => {
  const id = ownComment(call);
  opinions(call).rewrite(id, (await sentComment(call)).body);
  return call.json({ success: true });
});

opinionRoutes.delete(COMMENT, (call) => {
  opinions(call).remove(ownComment(call));
  return call.json({ success: true });
});

opinionRoutes.patch(
  '/user_day_itineraries/:dayId/destinations/:row{\\d+}/recommendation',
  async (call) => {
    const body = await jsonBody(call);
    if (typeof body.creator_recommended !== 'boolean')
      throw new Refusal(422, 'A stop is recommended or not');
    return call.get('backend').database.together(() => {
      const trips = tripsOf(call.get('backend'));
      const day = ownDay(call);
      const { stop } = ownRow(call, day);
      if (!stop) throw notFound('Stop');
      const note = typeof body.creator_note === 'string' ? body.creator_note : stop.creator_note;
      const recommendation = {
        creator_recommended: body.creator_recommended as boolean,
        creator_note: (note ?? '').slice(0, LONGEST_OPINION),
      };
      const destinations = day.record.destinations!.map((one) =>
        one === stop ? { ...one, ...recommendation } : one,
      );
      trips.putDay({ ...day, record: { ...day.record, destinations } });
      trips.put(trips.get(day.tripId)!);
      return call.json(recommendation);
    });
  },
);
