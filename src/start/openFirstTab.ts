import { beginAt } from '@/platform/app/beginAt';

import { FIRST_TAB } from './firstTab';

beginAt(FIRST_TAB);
