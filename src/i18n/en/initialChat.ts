export const initialChat = {
  greeting: 'Hi {{firstName}}',
  howCanIAssist: 'How can I assist you?',
  presets: {
    creativeWriting: 'Creative writing',
    explainAConcept: 'Explain a concept',
    helpMeWriteCode: 'Help me write code',
    createAnImage: 'Create an image',
    generateAVideo: 'Generate a video',
    composeASong: 'Compose a song',
  },
};
