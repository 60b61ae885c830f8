// The parts of the chat screen that its composer doesn't need. A browser fetches them after it, so the screen is handed
// them and imports only their types.
export { ChatMessages } from './view/ChatMessages';
export { ChatSheets } from './view/ChatSheets';
