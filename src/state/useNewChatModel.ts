import { useModels, usePublicConfig, useSettings } from '@/api/sharedQueries';
import { chooseModel, type ChosenModel } from '@/core/models/chooseModel';

/** The model that a new chat begins with. */
export function useNewChatModel(): ChosenModel {
  const { data: account } = useSettings();
  const { data: config } = usePublicConfig();
  const { data: models = [] } = useModels();
  return chooseModel({ account, portalDefault: config?.defaultModel }, models);
}
