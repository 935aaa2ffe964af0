/** What both ends of a group hold to. Lengths count UTF-16 units, as JavaScript does. */
export const MAX_LINE_LENGTH = 8192;
export const MESSAGE_MAX_LENGTH = 500;
/** The guide isn't counted. */
export const PARTICIPANT_LIMIT = 50;
export const NAME_MAX_LENGTH = 60;
export const NICKNAME_MAX_LENGTH = 30;
export const SSID_MAX_LENGTH = 32;
export const WIFI_PASSWORD_MIN_LENGTH = 8;
export const WIFI_PASSWORD_MAX_LENGTH = 63;
export const SECRET_LENGTH = 8;
export const HEARTBEAT_INTERVAL_MS = 15_000;
/** Who has missed more is taken for gone. */
export const MISSED_BEATS_LIMIT = 2;
export const AUTH_TIMEOUT_MS = 5000;
export const HOST_SENDER_ID = 0;
export const SAY_RATE_LIMIT = 10;
export const SAY_RATE_WINDOW_MS = 10_000;
export const DUPLICATE_SUPPRESS_WINDOW_MS = 2000;
export const MESSAGE_LOG_LIMIT = 500;
export const DEFAULT_PORT = 47365;
export const PORT_ATTEMPTS = 5;
