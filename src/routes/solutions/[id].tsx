export { SolutionDetailRoute as default } from '@/workspace/SolutionDetailRoute';
