export { KitLayout as default } from '../KitLayout';
