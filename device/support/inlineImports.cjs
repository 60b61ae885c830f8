// A Babel plugin. Jest can't run `import()` in its sandbox; a phone's bundle holds the module anyway.
module.exports = ({ template }) => ({
  visitor: {
    CallExpression(path) {
      if (path.node.callee.type !== 'Import') return;
      path.replaceWith(template.expression.ast`Promise.resolve().then(() => require(${path.node.arguments[0]}))`);
    },
  },
});
