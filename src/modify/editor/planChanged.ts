import { Told } from '@/core/client/failure';
import type { TextParameters } from '@/core/texts/texts';

import { planChangedTexts } from './planChangedTexts';

/** Another phone has been quicker. The new plan is shown, and the message is for the traveller. */
export class PlanChanged extends Told {
  override name = 'PlanChanged';
  constructor(what: keyof typeof planChangedTexts.rows, parameters?: TextParameters) {
    super(planChangedTexts.t(what, parameters));
  }
}
