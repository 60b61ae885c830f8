export { IndexRoute as default } from '@/frame/IndexRoute';
