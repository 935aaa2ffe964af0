import { regionNames } from '@/sentences/looksNamed';
import { anyPhrase } from '@/sentences/phrases';
import { plainRequest } from '@/sentences/plainRequest';
import type { CommandArgs } from '@/records/voiceCommand';

import { argumentText } from '../commands/argumentText';
import { replyTexts } from './replyTexts';

const { t } = replyTexts;

/** How travellers begin and end when they ask for a trip. What stands between says which one. */
const BEGINNING = anyPhrase([
  '^[please] (plan|create|make|book|organise|organize) [me|us] [a|an] [trip (to|for)]',
  '^[por favor] (planifica|planificame|planea|planeame|organiza|organizame|crea|prepara|preparame) [un] [viaje (a|para|de)]',
  '^(planifie|planifiez|organise|organisez|cree|creez|prepare|preparez) [moi|nous] [un] [voyage (a|au|en|pour|de)]',
  '^[bitte] (plane|plan|erstelle|organisiere|buche) [mir|uns] [bitte] [eine] [reise (nach|fur)]',
  '^[请][帮我](规划|计划|安排)[一个|一次|一下]',
  '^[من فضلك] (خطط|نظم|انشئ|أنشئ) [لي|لنا] [رحلة (إلى|الى|لمدة)]',
]);
const END = anyPhrase([
  '[を|の(旅行|旅)[を]](計画|プラン)[を](して|立てて|作って)[ください|ほしい|くれる]$',
  '[을|를] (계획|일정|여행 계획) [을|를] (짜|세워|만들어|해) [줘|주세요]$',
  '(계획해|짜) [줘|주세요]$',
]);

function withoutRequest(query: string): string {
  const { text, said } = plainRequest(query);
  const from = BEGINNING.exec(text)?.[0].length ?? 0;
  const to = END.exec(text)?.index ?? text.length;
  return (from < to && said(from, to).trim()) || query;
}

/** "Rome and Florence": a request that was read knows only one of them. */
const namesSeveral = (query: string): boolean =>
  new Set(plainRequest(query).text.match(regionNames())).size > 1;

/** What a traveller wants to have planned, in a few words: "3 days in Kyoto". */
export function describePlanRequest(args: CommandArgs): string {
  const region = argumentText(args.region);
  if (region && namesSeveral(argumentText(args.query))) return t('audio_reply.a_trip');
  const count = Number(args.no_of_days);
  if (region && Number.isFinite(count) && count > 0)
    return t('audio_reply.plan_days_in_region', { count, region });
  if (region) return t('audio_reply.plan_trip_to_region', { region });
  return withoutRequest(argumentText(args.query)) || t('audio_reply.a_trip');
}
