import { useLocalSearchParams } from 'expo-router';
import { normalizeMediaRunType } from '@/core/media/mediaTypes';
import { asText } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { EDITOR_CONTENT_MAX_WIDTH } from '@/ui/layout/layoutRules';
import { LeafScreen } from '@/ui/layout/LeafScreen';
import { backToStudio } from './common/mediaRoutes';
import { ItemDetail } from './detail/ItemDetail';
import { RunDetail } from './detail/RunDetail';

export function MediaDetailRoute() {
  const { t } = useTranslation();
  const params = useLocalSearchParams();
  const id = asText(params.id) ?? '';
  const type = normalizeMediaRunType(params.type) ?? 'image';
  const Detail = params.kind === 'run' ? RunDetail : ItemDetail;
  return (
    <LeafScreen
      title={t(`common.mediaStudio.detail.title.${type}`)}
      onBack={backToStudio}
      maxContentWidth={EDITOR_CONTENT_MAX_WIDTH}
    >
      <Detail key={`${type}:${id}`} id={id} type={type} />
    </LeafScreen>
  );
}
