import { createSealer } from '@/core/assistant-text/createSealer';
import { createSettler, rememberByText, settledToolBodies } from '@/core/assistant-text/settling';
import { readNamedTool } from '@/core/assistant-text/toolOutputs';

import { assembleActivityModel, type AssistantActivityInput } from './buildAssistantActivityModel';
import { openToolBlockName } from './toolBlockState';
import { findToolUses, YAML_READERS, type ToolUse } from './toolUses';
import type { AssistantActivityModel } from './types';

export type ActivityReader = (input: AssistantActivityInput) => AssistantActivityModel;

type SettledTools = { uses: ToolUse[]; toolBodies: Set<string> };

/**
 * Makes a reader for one answer, to be called with each version of it. It returns what `buildAssistantActivityModel`
 * returns for any input, and looks for tools only in what is new when the text has grown.
 */
export function createActivityReader(): ActivityReader {
  const seal = createSealer();
  const readName = rememberByText(readNamedTool);
  const readers = {
    isExecuted: rememberByText(YAML_READERS.isExecuted),
    countResults: rememberByText(YAML_READERS.countResults),
    countPages: rememberByText(YAML_READERS.countPages),
  };

  const split = createSettler<SettledTools>(
    () => ({ uses: [], toolBodies: new Set() }),
    (settled, chunk) => {
      const bodies = settledToolBodies(chunk);
      if (!bodies) return false;
      for (const use of findToolUses(chunk, readers, { readName })) settled.uses.push(use);
      for (const body of bodies) settled.toolBodies.add(body);
      return true;
    },
  );

  return (input) =>
    assembleActivityModel(input, seal, (answer) => {
      const { settled, tail } = split(answer);
      const tailUses = findToolUses(tail, readers, { readName, earlierBodies: settled.toolBodies });
      return { uses: settled.uses.concat(tailUses), openToolName: openToolBlockName(tail) };
    });
}
