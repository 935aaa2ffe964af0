import { Hono } from 'hono';
import type { AgencyConversation, AgencyConversationItem, AgencyMessage } from '@/records/agency';
import type { Account, Backend, Call, ServerEnv } from '../../core/backend';
import { idParam, jsonBody, signedIn, textField, wordsFor } from '../../core/caller';
import { once } from '../../core/once';
import { notFound, Refusal } from '../../core/refusal';
import { notificationsOf } from '../../notifications/notifications';
import { refuseOverLimit } from '../../trips/tripLimit';
import { letAgencyAnswer } from './answer';
import { type Conversation, conversationsOf } from './conversations';
import { plansOf } from './plans';
import { agencyWith, toursOf } from './tours';

/** Writing to agencies. Stands before the notices, since it adds to them. */
export const conversationRoutes = new Hono<ServerEnv>();

const LIST = '/api/mobile/agency_conversations';
const ONE = `${LIST}/:id{\\d+}`;
const LONGEST = 2000;
const LARGEST_PARTY = 999;

const conversations = (call: Call) => conversationsOf(call.get('backend'));

function tellOfAnswers(backend: Backend, { id }: Account): void {
  const kept = conversationsOf(backend);
  for (const conversation of kept.ofAccount(id))
    for (const { body } of kept.arrived(conversation.id))
      notificationsOf(backend).add(id, {
        title: agencyWith('id', conversation.agencyId)!.name,
        body,
        data: { screen: 'agency_conversation', conversation_id: conversation.id },
      });
}

conversationRoutes.get('/api/mobile/notifications', async (call, next) => {
  const account = call.get('account');
  if (account && !account.user.anonymous) tellOfAnswers(call.get('backend'), account);
  await next();
});

function own(call: Call): Conversation {
  const conversation = conversations(call).get(idParam(call, 'id'));
  if (conversation?.accountId !== signedIn(call).id) throw notFound('Conversation');
  return conversation;
}

function readText(body: Record<string, unknown>): string {
  const text = textField(body, 'body').trim();
  if (!text || text.length > LONGEST) throw new Refusal(422, 'Write up to 2000 characters');
  return text;
}

const headOf = ({ id, agencyId, tourId }: Conversation) => {
  const agency = agencyWith('id', agencyId)!;
  const tour = toursOf(agency).find((one) => one.id === tourId);
  return { id, agency: { name: agency.name }, package: tour ? { title: tour.title } : null };
};

conversationRoutes.get(LIST, (call) => {
  const items = conversations(call)
    .ofAccount(signedIn(call).id)
    .map((conversation): AgencyConversationItem => {
      const last = conversations(call).messages(conversation.id).at(-1);
      return {
        ...headOf(conversation),
        last_message: last ? { body: last.body } : null,
        unread: !!last && last.from !== 'traveler' && last.id > conversation.readUpTo,
      };
    });
  return call.json({ conversations: items });
});

conversationRoutes.get(ONE, (call) => {
  const conversation = own(call);
  const plans = plansOf(call.get('backend'));
  const messages = conversations(call).messages(conversation.id);
  // What has been read needs no notice.
  conversations(call).arrived(conversation.id);
  const readUpTo = Math.max(0, ...messages.map(({ id }) => id));
  conversations(call).put({ ...conversation, readUpTo });
  const withSaved = (message: AgencyMessage): AgencyMessage => {
    const { plan } = message;
    if (!plan) return message;
    return {
      ...message,
      plan: { ...plan, saved_user_trip_preference_id: plans.savedAs(plan.id) },
    };
  };
  return call.json({
    ...headOf(conversation),
    contact_shared: conversation.contactShared,
    messages: messages.map(withSaved),
  } satisfies AgencyConversation);
});

const idIn = (value: unknown) => (Number.isInteger(value) ? (value as number) : null);

conversationRoutes.post(LIST, once, async (call) => {
  const { id: accountId } = signedIn(call);
  const body = await jsonBody(call);
  const agency = agencyWith('id', body.agency_id);
  if (!agency) throw notFound('Agency');
  const text = readText(body);
  const backend = call.get('backend');
  const conversation = backend.database.together(() => {
    const started = conversations(call).add({
      accountId,
      agencyId: agency.id,
      tourId: idIn(body.package_id),
      partySize: Math.min(LARGEST_PARTY, Math.max(1, idIn(body.party_size) ?? 1)),
      contactShared: body.share_contact === true,
    });
    conversations(call).write(started.id, {
      from: 'traveler',
      body: text,
      client_key: textField(body, 'client_key'),
    });
    letAgencyAnswer(backend, started, wordsFor(call));
    return started;
  });
  return call.json({ ...headOf(conversation), last_message: { body: text }, unread: false }, 201);
});

conversationRoutes.post(`${ONE}/messages`, once, async (call) => {
  const conversation = own(call);
  const sent = await jsonBody(call);
  const message = conversations(call).write(conversation.id, {
    from: 'traveler',
    body: readText(sent),
    client_key: textField(sent, 'client_key'),
  });
  letAgencyAnswer(call.get('backend'), conversation, wordsFor(call));
  return call.json(message, 201);
});

conversationRoutes.post(`${ONE}/share_contact`, (call) => {
  conversations(call).put({ ...own(call), contactShared: true });
  return call.json({ success: true });
});

conversationRoutes.post('/api/mobile/agency_plans/:id{\\d+}/save', (call) => {
  const { id: accountId } = signedIn(call);
  const planId = idParam(call, 'id');
  const isOffered = conversations(call)
    .ofAccount(accountId)
    .flatMap(({ id }) => conversations(call).messages(id))
    .some(({ plan }) => plan?.id === planId);
  if (!isOffered) throw notFound('Plan');
  const plans = plansOf(call.get('backend'));
  if (plans.savedAs(planId) === null) refuseOverLimit(call);
  return call.json({ user_trip_preference_id: plans.save(planId, accountId) });
});
