import { useTranslation } from '@/i18n/useTranslation';
import { Spinner } from '@/ui/feedback/Spinner';
import { ChatStatusRow } from './ChatStatusRow';

/** Shows below a question while its answer may still turn up. */
export function AnswerSoughtRow() {
  const { t } = useTranslation();
  return <ChatStatusRow leading={<Spinner />} label={t('common.chat.turn.answerSought')} />;
}
