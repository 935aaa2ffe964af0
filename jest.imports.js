/**
 * Tests run as CommonJS, where Node refuses `import()`. This Babel plugin makes it a `require()` that
 * answers in the same form.
 */
module.exports = ({ template }) => {
  const load = template.expression(`
    Promise.resolve().then(() => {
      const loaded = require(PATH);
      return loaded?.__esModule ? loaded : { ...loaded, default: loaded };
    })
  `);
  return {
    visitor: {
      Import({ parentPath }) {
        parentPath.replaceWith(load({ PATH: parentPath.node.arguments[0] }));
      },
    },
  };
};
