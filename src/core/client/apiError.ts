type Body = Record<string, unknown>;

/** A refusal by the backend. Callers branch on the fields, never on the message. */
export class ApiError extends Error {
  override name = 'ApiError';
  error_code?: string;
  server_message?: string;
  upgrade_required?: unknown;
  requires_upgrade?: unknown;
  requires_account?: true;
  max_trips?: number | null;
  tier?: string;
  debug_effective_tier?: unknown;
  debug_allowed_styles?: unknown;
  /** The answer succeeded but held no JSON. */
  nonJson?: true;
  redirected?: boolean;
  response?: Response;

  constructor(
    message: string,
    readonly status: number,
    readonly data?: unknown,
  ) {
    super(message);
  }
}

const SENT_WHEN_SET = [
  'error_code',
  'upgrade_required',
  'requires_upgrade',
  'tier',
  'debug_effective_tier',
  'debug_allowed_styles',
] as const;

/** Stands for the words of a refusal that has none. */
export const WORDLESS = 'Request failed';

export const asRecord = (value: unknown): Body =>
  value !== null && typeof value === 'object' ? (value as Body) : {};

/** The failure that a refused answer and its body describe. */
export function refusal(answer: Pick<Response, 'status' | 'statusText'>, data: unknown): ApiError {
  const { status, statusText } = answer;
  const body = asRecord(data);
  const message = body.error
    ? String(body.error)
    : Array.isArray(body.errors)
      ? body.errors.join(', ')
      : `HTTP ${status}: ${statusText}`;

  const error = new ApiError(message, status, data);
  const sent = SENT_WHEN_SET.filter((field) => body[field]).map((field) => [field, body[field]]);
  Object.assign(error, Object.fromEntries(sent));
  if (typeof body.message === 'string' && body.message) error.server_message = body.message;
  if (body.requires_account) error.requires_account = true;
  if ('max_trips' in body) error.max_trips = body.max_trips as number | null;
  return error;
}

export function unreadable({ status, redirected, url }: Response): ApiError {
  const error = new ApiError(
    redirected
      ? // The query may hold secrets, and messages end up in logs.
        `Expected JSON but the request was redirected to ${url.split('?')[0]}`
      : 'Invalid JSON response from server',
    status,
  );
  return Object.assign(error, { nonJson: true, redirected: !!redirected });
}
