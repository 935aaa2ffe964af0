import { languageModel } from '@/platform/languageModel/languageModel';
import { standInModel } from '@/platform/languageModel/standIn/standInModel';
import { unloadModel } from './loadedModel';
import { MODEL_CONFIGS, type AssistantModel } from './assistantModels';
import { modelManager } from './modelManager';

/**
 * An assistant that answers out of a phrase book, or first with what it is told. Answers what it was
 * asked so far, the last turn of each request alone.
 */
export async function standInAssistant(
  name: AssistantModel,
  manner?: Parameters<typeof standInModel>[0],
) {
  jest.spyOn(console, 'log').mockImplementation();
  await unloadModel();
  jest.spyOn(modelManager, 'isNuviActive').mockReturnValue(name === 'nuvi');
  jest.spyOn(modelManager, 'getActiveModelPath').mockReturnValue(MODEL_CONFIGS[name].file.to);
  const model = standInModel(manner);
  const complete = jest.spyOn(model, 'complete');
  jest.spyOn(languageModel, 'load').mockResolvedValue(model);
  const lastTurn = (prompt: string) => prompt.split(/(?:<start_of_turn>|<\|turn>)user\n/).at(-1)!;
  return {
    asked: () =>
      complete.mock.calls.map(
        ([{ prompt }]) => lastTurn(prompt).split(/<end_of_turn>|<turn\|>/)[0],
      ),
  };
}
