import { Fragment } from 'react';
import { directionOfText } from '@/core/markdown/textDirection';
import { RIGHT_TO_LEFT } from '@/core/values/rightToLeft';
import { AppText } from './AppText';
import type { LongTextProps } from './LongText';

/** What begins a line stays on the side where all lines begin: its indentation, a dash or a number. */
const MARK = /^\s*(?:(?:[-*•]|\d+[.)])\s+)?/;

/** A browser orders the words of all lines by the text's first letter, also of a line that runs the other way. */
export function LongText({ children: text, ...props }: LongTextProps) {
  if (!RIGHT_TO_LEFT.test(text)) return <AppText {...props}>{text}</AppText>;

  const around = directionOfText([text], 'ltr') ?? 'ltr';
  return (
    <AppText {...props}>
      {text.split(/(?<=\n)/).map((line, index) => {
        const direction = directionOfText([line], around) ?? 'ltr';
        if (direction === around) return line;
        const [mark] = MARK.exec(line) ?? [''];
        return (
          <Fragment key={index}>
            {mark}
            <span dir={direction}>{line.slice(mark.length)}</span>
          </Fragment>
        );
      })}
    </AppText>
  );
}
