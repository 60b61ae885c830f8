/**
 * Lists the plugins and the grounding sources that the portal offers. plugin() fills in one entry,
 * marks it as installed and stores its last argument as externalData.sendsDataExternal, which is
 * false unless the call says otherwise.
 */
function plugin(id: string, name: string, category: string, icon: string, description: string, isExternal = false) {
  return { id, name, description, category, icon, isInstalled: true, externalData: { sendsDataExternal: isExternal } };
}

/**
 * The Lisbon chat refers to websearch and webget by id. In the SQL entry isInstalled has to follow
 * the spread, or the true from plugin() would win.
 */
export const PLUGINS = [
  plugin('websearch', 'Web search', 'core', 'IconWorldWww', 'Finds current pages on the web.', true),
  plugin('webget', 'Web pages', 'core', 'IconWorld', 'Reads a page from its address.', true),
  plugin('python-calculator', 'Calculator', 'tools', 'IconTool', 'Works out sums exactly.'),
  plugin('translate', 'Translator', 'tools', 'IconMessages', 'Translates with your glossary.'),
  plugin('office', 'Office documents', 'tools', 'IconFiles', 'Writes documents, sheets and slides.'),
  plugin('email', 'Email', 'communication', 'IconMail', 'Searches your mailbox and drafts replies.', true),
  plugin('calendar', 'Calendar', 'communication', 'IconNotes', 'Looks up appointments and free times.', true),
  plugin('wikipedia', 'Wikipedia', 'data', 'IconBook', 'Looks up encyclopedia articles.', true),
  plugin('weather', 'Weather', 'data', 'IconCloud', 'Gives the forecast for a place.', true),
  { ...plugin('sql', 'SQL', 'data', 'IconDatabase', 'Queries a connected database.'), isInstalled: false },
];

/**
 * The news agent in seedAgents names google_news and google_search in its plugins field, so ids
 * from this list turn up there as well.
 */
export const GROUNDING_SOURCES = [
  { id: 'google_search', name: 'Google Search' },
  { id: 'grok_search', name: 'Grok Search' },
  { id: 'grok_x_search', name: 'Grok X Search' },
  { id: 'perplexity_sonar', name: 'Perplexity Sonar' },
  { id: 'google_news', name: 'Google News' },
  { id: 'polymarket', name: 'Polymarket' },
];
