import { TRANSLATION_LANGUAGES } from '../languages/languageCatalog';
import { speechEnginesFor } from '../languages/speechEngines';
import { speechModels } from '../models/speechModels';
import { languageSupport, voicePackageModels } from './languageSupport';
import { graphPart, modelPart, type PartError } from './parts';

export interface VoicePackageStatus {
  /** Whether this phone can hear with the app's own models. */
  offered: boolean;
  /** What is still to be fetched. */
  bytes: number;
  /** How many languages it hears. */
  languages: number;
  checking: boolean;
  downloading: boolean;
  paused: boolean;
  /** From 0 to 1, while it is on its way or paused. */
  progress?: number;
  error?: PartError;
}

/** After a pause the bar doesn't fall back behind where it stood. */
let resumedAt = 0;

const parts = () => [
  ...voicePackageModels().map(modelPart),
  ...speechModels.graphLanguages().map(graphPart),
];

function share(): number {
  const sizes = [
    ...voicePackageModels().map(speechModels.modelBytes),
    ...speechModels.graphLanguages().map(speechModels.graphBytes),
  ];
  const total = sizes.reduce((sum, size) => sum + size, 0);
  const done = parts().reduce((sum, part, i) => sum + sizes[i] * part.status().progress, 0);
  return total ? Math.min(1, done / total) : 0;
}

/** All speech models of the app as one download. */
export const voicePackage = {
  status(): VoicePackageStatus {
    const downloading = speechModels.isDownloading();
    const pause = downloading ? null : speechModels.paused();
    const error = parts()
      .map((part) => part.status().error)
      .find((failed) => !!failed);
    return {
      offered: speechModels.isSupported(),
      bytes: parts().reduce((sum, part) => sum + part.bytes(), 0),
      languages: TRANSLATION_LANGUAGES.filter(({ code }) => speechEnginesFor(code).length).length,
      checking: !speechModels.getState().loaded,
      downloading,
      paused: !!pause,
      ...(downloading && { progress: Math.max(resumedAt, share()) }),
      ...(pause && { progress: pause.progress }),
      ...(!downloading && !pause && error && { error }),
    };
  },
  async download(options: { reserveBytes?: number } = {}) {
    resumedAt = speechModels.paused()?.progress ?? 0;
    const failed = await languageSupport.downloadModels(voicePackageModels(), {
      ...options,
      graphs: speechModels.graphLanguages(),
    });
    if (!speechModels.paused()) resumedAt = 0;
    return failed;
  },
  pause: () => speechModels.pause({ progress: voicePackage.status().progress ?? 0 }),
  async cancel() {
    resumedAt = 0;
    await speechModels.cancel();
  },
};
