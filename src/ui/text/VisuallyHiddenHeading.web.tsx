import type { CSSProperties } from 'react';

export function VisuallyHiddenHeading({ children }: { children: string }) {
  return <h1 style={unseen}>{children}</h1>;
}

const unseen: CSSProperties = {
  position: 'absolute',
  width: 1,
  height: 1,
  margin: 0,
  overflow: 'hidden',
  clipPath: 'inset(50%)',
};
