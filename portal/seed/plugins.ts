function plugin(id: string, name: string, category: string, icon: string, description: string, isExternal = false) {
  return { id, name, description, category, icon, isInstalled: true, externalData: { sendsDataExternal: isExternal } };
}

export const PLUGINS = [
  plugin('websearch', 'Web search', 'core', 'search', 'Finds current pages on the web.', true),
  plugin('webget', 'Web pages', 'core', 'world', 'Reads a page from its address.', true),
  plugin('python-calculator', 'Calculator', 'tools', 'calculator', 'Works out sums exactly.'),
  plugin('translate', 'Translator', 'tools', 'language', 'Translates with your glossary.'),
  plugin('office', 'Office documents', 'tools', 'file-text', 'Writes documents, sheets and slides.'),
  plugin('email', 'Email', 'communication', 'mail', 'Searches your mailbox and drafts replies.', true),
  plugin('calendar', 'Calendar', 'communication', 'calendar', 'Looks up appointments and free times.', true),
  plugin('wikipedia', 'Wikipedia', 'data', 'book', 'Looks up encyclopedia articles.', true),
  plugin('weather', 'Weather', 'data', 'cloud', 'Gives the forecast for a place.', true),
  { ...plugin('sql', 'SQL', 'data', 'database', 'Queries a connected database.'), isInstalled: false },
];

export const GROUNDING_SOURCES = [
  { id: 'google_search', name: 'Google Search' },
  { id: 'grok_search', name: 'Grok Search' },
  { id: 'grok_x_search', name: 'Grok X Search' },
  { id: 'perplexity_sonar', name: 'Perplexity Sonar' },
  { id: 'google_news', name: 'Google News' },
  { id: 'polymarket', name: 'Polymarket' },
];
