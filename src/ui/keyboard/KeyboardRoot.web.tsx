export { Fragment as KeyboardRoot } from 'react';
