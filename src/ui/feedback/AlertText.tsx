import { useEffect } from 'react';
import { announcer } from '@/platform/announcer/announcer';
import { AppText, type AppTextProps } from '@/ui/text/AppText';

type Props = Omit<AppTextProps, 'children'> & { children: string };

/**
 * A text that a screen reader says when it appears or changes. Pass `role="status"` for news that is no failure, and
 * `role="heading"` for the title of a sheet, which only a phone then says.
 */
export function AlertText(props: Props) {
  const { children: text } = props;
  useEffect(() => {
    if (!announcer.readsLiveRegions) announcer.announce(text);
  }, [text]);
  return <AppText role="alert" {...props} />;
}
