export { KnowledgebaseDetailRoute as default } from '@/workspace/KnowledgebaseDetailRoute';
