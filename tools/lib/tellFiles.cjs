const { relative } = require('node:path');

/** Tells whoever started Jest of each test file, as soon as it has ended. */
module.exports = class TellFiles {
  onTestResult({ path }, { numFailingTests, testExecError }, { numTotalTestSuites }) {
    const name = relative(process.cwd(), path);
    const hasFailed = numFailingTests > 0 || !!testExecError;
    process.send({ name, hasFailed, of: numTotalTestSuites });
  }
};
