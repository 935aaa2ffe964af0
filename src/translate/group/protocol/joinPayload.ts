import { base64UrlDecode, base64UrlEncode } from '@/core/tools/base64';
import { withPlainDigits } from '@/wording/plainDigits';

import { cutText } from './cutText';
import { jsonObject } from './jsonObject';
import {
  NAME_MAX_LENGTH,
  SSID_MAX_LENGTH,
  WIFI_PASSWORD_MAX_LENGTH,
  WIFI_PASSWORD_MIN_LENGTH,
} from './limits';

/** What a traveller's phone has to know to join a group. */
export interface JoinPayload {
  v: 1;
  ip: string;
  port: number;
  secret: string;
  hostLanguage: string;
  /** The group's. */
  name?: string;
  /** The guide's hotspot. */
  ssid?: string;
  password?: string;
}

const ROUTE = 'group-translate/join?d=';
export const JOIN_LINK_PREFIX = `mobile://${ROUTE}`;
const LONGEST_INPUT = 2048;
const MANUAL_CODE = /^(\d{1,3}(?:\.\d{1,3}){3}):(\d{1,5}):([A-Za-z\d]{4,16})$/;

const isText = (value: unknown, from: number, to: number): value is string =>
  typeof value === 'string' && value.length >= from && value.length <= to;

const isAddress = (value: unknown): value is string =>
  typeof value === 'string' &&
  /^\d{1,3}(\.\d{1,3}){3}$/.test(value) &&
  value.split('.').every((part) => Number(part) <= 255);

const isPort = (value: unknown): value is number =>
  Number.isInteger(value) && (value as number) >= 1 && (value as number) <= 65_535;

/** Names and passwords of any other length are left out. */
function extras({ name, ssid, password }: Record<string, unknown>) {
  const hasHotspot = isText(ssid, 1, SSID_MAX_LENGTH);
  return {
    ...(isText(name, 1, Infinity) && { name: cutText(name, NAME_MAX_LENGTH) }),
    ...(hasHotspot && { ssid }),
    ...(hasHotspot &&
      isText(password, WIFI_PASSWORD_MIN_LENGTH, WIFI_PASSWORD_MAX_LENGTH) && { password }),
  };
}

/** The link that the QR code of a group shows. */
export function encodeJoinPayload(payload: JoinPayload): string {
  const { ip, port, secret, hostLanguage } = payload;
  const written = { v: 1, ip, port, secret, hostLanguage, ...extras({ ...payload }) };
  return JOIN_LINK_PREFIX + base64UrlEncode(JSON.stringify(written));
}

/** For those who type. */
export const formatManualCode = ({
  ip,
  port,
  secret,
}: Pick<JoinPayload, 'ip' | 'port' | 'secret'>): string => `${ip}:${port}:${secret}`;

/** Reads a link, its data alone or a typed code. Null when it is none of them. */
export function parseJoinPayload(value: unknown): JoinPayload | null {
  const text = typeof value === 'string' ? value.trim() : '';
  if (!text || text.length > LONGEST_INPUT) return null;
  const found = readManualCode(text) ?? readLink(text);
  if (!found) return null;
  const { v, ip, port, secret, hostLanguage } = found;
  if (v !== 1 || !isAddress(ip) || !isPort(port)) return null;
  if (typeof secret !== 'string' || !/^[A-Za-z\d]{4,16}$/.test(secret)) return null;
  return {
    v,
    ip,
    port,
    secret: secret.toUpperCase(),
    hostLanguage: isText(hostLanguage, 0, 10) ? hostLanguage : 'en',
    ...extras(found),
  };
}

function readManualCode(text: string): Record<string, unknown> | null {
  const [, ip, port, secret] = MANUAL_CODE.exec(withPlainDigits(text)) ?? [];
  return ip ? { v: 1, ip, port: Number(port), secret } : null;
}

function readLink(text: string): Record<string, unknown> | null {
  const start = text.indexOf(ROUTE);
  const data = start < 0 ? text : text.slice(start + ROUTE.length).split('&')[0];
  const json = base64UrlDecode(data);
  return json === null ? null : jsonObject(json);
}
