import { useQueryClient } from '@tanstack/react-query';
import { enhanceMediaPrompt } from '@/api/media/runs';
import { buildImageRunBody } from '@/core/media/forms/imageForm';
import { buildMusicRunBody } from '@/core/media/forms/musicForm';
import type { StudioPromptInput } from '@/core/media/forms/promptInput';
import { buildVideoRunBody, type FrameField } from '@/core/media/forms/videoForm';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { resolveRunFailureKind } from '@/core/media/runs/runRules';
import { asRecord, nonBlankText } from '@/core/values/narrow';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { startRun, useHasStarted } from '@/media-studio/runs/startRun';
import { useAppStore } from '@/state/useAppStore';
import { useAction } from '@/ui/useAction';
import { uploadVideoFrameImage } from './uploadVideoFrameImage';
import type { StudioForms } from './useStudioForms';

function buildRunBody(type: MediaRunType, { image, music, video }: StudioForms) {
  const { mediaPrompt, enhancedMediaPrompt, mediaPrivacyMode } = useAppStore.getState();
  const input: StudioPromptInput = {
    prompt: mediaPrompt,
    enhancedPrompt: enhancedMediaPrompt,
    privacyMode: mediaPrivacyMode,
  };
  if (type === 'image') return buildImageRunBody(image.form, input);
  return type === 'music' ? buildMusicRunBody(music.form, input) : buildVideoRunBody(video.form, input);
}

async function enhancePrompt(type: MediaRunType, forms: StudioForms): Promise<void> {
  const { mediaPrompt: prompt, activeMediaType, mediaPrivacyMode: privacyMode } = useAppStore.getState();
  const { provider } = forms.image.form;
  const target = type === 'image' ? { provider, model: provider } : { model: forms[type].form.model };
  const answer = asRecord(await enhanceMediaPrompt({ mediaType: type, prompt, ...target, privacyMode }));

  // The user may have typed on or changed the tab meanwhile; the answer is then about another request.
  const now = useAppStore.getState();
  if (now.mediaPrompt !== prompt || now.activeMediaType !== activeMediaType) return;
  now.setEnhancedMediaPrompt(nonBlankText(answer?.enhancedPrompt) ?? nonBlankText(answer?.prompt) ?? prompt);
}

function describeStartFailure(failure: unknown): string {
  if (resolveRunFailureKind(failure) === 'limit') return translate('common.mediaStudio.runs.limitReached');
  return failureText(failure, translate('common.mediaStudio.errors.generateFailed'));
}

/** The composer's requests and their one error line. They read the prompt at the tap, so typing renders none of this. */
export function useComposerActions(type: MediaRunType, forms: StudioForms, onCreated: (runId?: string) => void) {
  const cache = useQueryClient();
  const enhancing = useAction(() => enhancePrompt(type, forms), 'common.mediaStudio.errors.enhanceFailed');
  const starting = useAction(
    async () => onCreated(await startRun(cache, type, buildRunBody(type, forms), type)),
    describeStartFailure,
    { whatFailed: 'common.mediaStudio.errors.generateFailed' },
  );
  const hasStarted = useHasStarted(type);

  async function uploadFrame(field: FrameField): Promise<void> {
    const address = await uploadVideoFrameImage();
    if (address) forms.video.edit({ [field]: address });
  }
  const startFrame = useAction(() => uploadFrame('startImageUrl'), 'common.mediaStudio.errors.frameUploadFailed');
  const endFrame = useAction(() => uploadFrame('endImageUrl'), 'common.mediaStudio.errors.frameUploadFailed');

  const actions = [enhancing, starting, startFrame, endFrame];
  const onOneErrorLine = ({ busy, run }: (typeof actions)[number]) => ({
    busy,
    run: () => {
      for (const action of actions) action.clearError();
      run();
    },
  });
  const error = actions.find((action) => action.error)?.error;
  return {
    error,
    enhancing: onOneErrorLine(enhancing),
    starting: onOneErrorLine(starting),
    hasStarted: hasStarted && !error,
    startFrame: onOneErrorLine(startFrame),
    endFrame: onOneErrorLine(endFrame),
  };
}
