import { beginAt } from '@/platform/app/beginAt';

import { redirectSystemPath } from './links/systemPath';

beginAt((path) => redirectSystemPath({ path, initial: true }));
