import { beginAt } from '@/platform/beginAt';

import { FIRST_TAB } from './firstTab';

beginAt(FIRST_TAB);
