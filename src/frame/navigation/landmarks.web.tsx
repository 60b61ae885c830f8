import type { CSSProperties, ReactNode } from 'react';

export const FILL: CSSProperties = {
  display: 'flex',
  flexDirection: 'column',
  flex: 1,
  minHeight: 0,
  outline: 'none',
};

export function MainLandmark({ children, inert }: { children: ReactNode; inert?: boolean }) {
  return (
    <main inert={inert} style={FILL}>
      {children}
    </main>
  );
}
