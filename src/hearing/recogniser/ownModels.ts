import { speechEngineFor } from '../engines/speechEngines';
import { speechModels } from '../models/speechModels';
import { cleanupTranscript } from '../words/cleanupTranscript';
import { createModelRecogniser } from './modelRecogniser';

/** Hears with the app's own models, those that were downloaded included. */
export const ownModels = createModelRecogniser({
  async downloaded() {
    await speechModels.initialize();
    return speechModels.readyModels().map((id) => ({ id, path: speechModels.modelDir(id) }));
  },
  engineFor: speechEngineFor,
  cleanup: cleanupTranscript,
});
