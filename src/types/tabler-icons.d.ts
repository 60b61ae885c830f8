// The package's own types for single-icon imports point to files that it doesn't ship.
declare module '@tabler/icons-react-native/*' {
  import type { FunctionComponent } from 'react';
  import type { SvgProps } from 'react-native-svg';

  const Icon: FunctionComponent<SvgProps & { size?: number | string; title?: string }>;
  export default Icon;
}
