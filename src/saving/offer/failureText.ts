import { describeDownloadError } from '@/core/downloads/downloadTexts';

import type { DownloadFailure } from '../run/offlineRun.types';

export const failureText = (failure: DownloadFailure | undefined): string | undefined =>
  failure && describeDownloadError(failure);
