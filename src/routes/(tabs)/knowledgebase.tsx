export { KnowledgebaseScreen as default } from '@/workspace/KnowledgebaseScreen';
