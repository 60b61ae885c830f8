import { relative, sep } from 'node:path';
import type { RuleTester } from 'oxlint/plugins-dev';
import { judgeImport } from './importRules.ts';
import { judgeUse } from './restricted.ts';

type Rule = Parameters<RuleTester['run']>[1];
type SourceNode = { range: [number, number]; value?: unknown };

const WORD = /\p{L}{2}/u;
const COLOUR = /^(#[\da-f]{3,8}$|(rgb|hsl)a?\()/i;
const TEXT_PROPS = new Set(['accessibilityLabel', 'aria-label', 'label', 'placeholder', 'title']);
const TEXT_ADVICE = 'A text that people read belongs in src/i18n: write t("common.…").';

const pathInSrc = (path: string) => relative('src', path).replaceAll(sep, '/');

const imports: Rule = {
  create(context) {
    const file = pathInSrc(context.filename);
    const check = (node: SourceNode | null) => {
      if (typeof node?.value !== 'string') return;
      const message = judgeImport(file, node.value);
      if (message) context.report({ node, message });
    };
    return {
      ImportDeclaration: (node) => check(node.source),
      ImportExpression: (node) => check(node.source),
      ExportNamedDeclaration: (node) => check(node.source),
      ExportAllDeclaration: (node) => context.report({ node, message: 'No barrels: import from the file itself.' }),
    };
  },
};

const restricted: Rule = {
  create(context) {
    const file = pathInSrc(context.filename);
    const check = (node: SourceNode, use: string) => {
      const message = judgeUse(file, use);
      if (message) context.report({ node, message });
    };
    return {
      Literal: (node) => check(node, String(node.value)),
      ImportDeclaration({ source, specifiers }) {
        const owner = /^(@|\.+)\//.test(source.value) ? '' : `${source.value}.`;
        for (const node of specifiers) {
          if (node.type === 'ImportSpecifier' && 'name' in node.imported) check(node, owner + node.imported.name);
        }
      },
      MemberExpression({ object, property }) {
        if (property.type !== 'Identifier') return;
        check(property, `.${property.name}`);
        if (object.type === 'Identifier') check(property, `${object.name}.${property.name}`);
      },
      CallExpression({ callee }) {
        if (callee.type === 'Identifier') check(callee, `${callee.name}()`);
      },
      ImportExpression: (node) => check(node, 'import()'),
    };
  },
};

const texts: Rule = {
  create: (context) => ({
    JSXText(node) {
      if (WORD.test(node.value)) context.report({ node, message: TEXT_ADVICE });
    },
    JSXAttribute(node) {
      const isTextProp = node.name.type === 'JSXIdentifier' && TEXT_PROPS.has(node.name.name);
      if (isTextProp && node.value?.type === 'Literal' && WORD.test(node.value.value)) {
        context.report({ node, message: TEXT_ADVICE });
      }
    },
  }),
};

const tokens: Rule = {
  create: (context) => ({
    Literal(node) {
      if (typeof node.value === 'string' && COLOUR.test(node.value)) {
        context.report({ node, message: 'A colour belongs in src/theme: read it from useTheme().' });
      }
    },
    Property(node) {
      if (node.key.type === 'Identifier' && node.key.name === 'fontSize' && node.value.type === 'Literal') {
        context.report({ node, message: 'A font size belongs in src/theme: use an AppText variant or a token.' });
      }
    },
  }),
};

export default { meta: { name: 'brimora' }, rules: { imports, restricted, texts, tokens } };
