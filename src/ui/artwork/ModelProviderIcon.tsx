import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { isAutoModel } from '@/core/models/autoModel';
import { resolveIconFile } from '@/core/models/resolveIconFile';
import type { ModelEntry } from '@/core/models/types';
import { artworkColors } from '@/theme/fixedColors';
import { useTheme } from '@/theme/useAppTheme';
import { IconSparkles } from '@/ui/icons';
import {
  SvgAnthropic,
  SvgApple,
  SvgDeepseek,
  SvgGemini,
  SvgGrok,
  SvgLlama,
  SvgMeta,
  SvgMicrosoft,
  SvgMistral,
  SvgOpenai,
  SvgPerplexity,
  SvgQwen,
  SvgTalvenor,
} from './vendorMarks';

// The table has no prototype, since the file name that is looked up comes from the server.
const ARTWORK: Record<string, typeof SvgTalvenor> = Object.assign(Object.create(null), {
  'anthropic.svg': SvgAnthropic,
  'apple.svg': SvgApple,
  'deepseek.svg': SvgDeepseek,
  'gemini.svg': SvgGemini,
  'grok.svg': SvgGrok,
  'llama.svg': SvgLlama,
  'meta.svg': SvgMeta,
  'microsoft.svg': SvgMicrosoft,
  'mistral.svg': SvgMistral,
  'openai.svg': SvgOpenai,
  'perplexity.svg': SvgPerplexity,
  'qwen.svg': SvgQwen,
});

const DARK_OPACITY = 0.92;
const PLATE_MARGIN = 2;

type Props = { model: Pick<ModelEntry, 'id'> & Partial<ModelEntry>; size?: number };

/** The logo of a model's vendor, or our own logo when there is no artwork for it. */
export const ModelProviderIcon = memo(function ModelProviderIcon({ model, size = 18 }: Props) {
  const { colors, isDark } = useTheme();
  if (isAutoModel(model.id)) return <IconSparkles size={size} color={colors.warning} />;

  const iconFile = resolveIconFile(model);
  const Artwork = ARTWORK[iconFile] ?? SvgTalvenor;
  const ink = { color: artworkColors.vendorInk, fill: artworkColors.vendorInk };
  if (!isDark) return <Artwork width={size} height={size} {...ink} />;

  // The marks are dark grey and would vanish on a dark surface, so there they are on a light plate.
  const opacity = iconFile.toLowerCase().endsWith('.svg') ? DARK_OPACITY : 1;
  const markSize = size - 2 * PLATE_MARGIN;
  return (
    <View style={[styles.plate, { opacity, backgroundColor: colors.textStrong }]}>
      <Artwork width={markSize} height={markSize} {...ink} />
    </View>
  );
});

const styles = StyleSheet.create({ plate: { padding: PLATE_MARGIN, borderRadius: 5 } });
