import { useQueryClient } from '@tanstack/react-query';
import { enhanceMediaPrompt } from '@/api/media/runs';
import { buildImageRunBody } from '@/core/media/forms/imageForm';
import { buildMusicRunBody } from '@/core/media/forms/musicForm';
import type { StudioPromptInput } from '@/core/media/forms/promptInput';
import { buildVideoRunBody, type FrameField } from '@/core/media/forms/videoForm';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { resolveRunFailureKind } from '@/core/media/runs/runRules';
import { asRecord, nonBlankText } from '@/core/values/narrow';
import { translate } from '@/i18n/translate';
import { useErrorText } from '@/media-studio/common/useErrorText';
import { useTask } from '@/media-studio/common/useTask';
import { startRun } from '@/media-studio/runs/startRun';
import { useAppStore } from '@/state/useAppStore';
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

/** The composer's requests and their one error line. They read the prompt at the tap, so typing renders none of this. */
export function useComposerActions(type: MediaRunType, forms: StudioForms, onCreated: (runId?: string) => void) {
  const cache = useQueryClient();
  const { error, setError, clearError, showFailure } = useErrorText();
  const enhancing = useTask();
  const starting = useTask();
  const uploads = { startImageUrl: useTask(), endImageUrl: useTask() };

  function enhance(): void {
    enhancing.run(
      () => enhancePrompt(type, forms).then(clearError),
      (failure) => showFailure(failure, 'common.mediaStudio.errors.enhanceFailed'),
    );
  }

  function generate(): void {
    starting.run(
      async () => {
        onCreated(await startRun(cache, type, buildRunBody(type, forms)));
        clearError();
      },
      (failure) => {
        if (resolveRunFailureKind(failure) === 'limit') setError(translate('common.mediaStudio.runs.limitReached'));
        else showFailure(failure, 'common.mediaStudio.errors.generateFailed');
      },
    );
  }

  function framePicker(field: FrameField) {
    async function upload(): Promise<void> {
      clearError();
      const address = await uploadVideoFrameImage();
      if (address) forms.video.edit({ [field]: address });
    }
    const { busy, run } = uploads[field];
    return {
      busy,
      pick: () => run(upload, (failure) => showFailure(failure, 'common.mediaStudio.errors.frameUploadFailed')),
    };
  }

  return {
    error,
    isEnhancing: enhancing.busy,
    isStarting: starting.busy,
    enhance,
    generate,
    startFrame: framePicker('startImageUrl'),
    endFrame: framePicker('endImageUrl'),
  };
}
