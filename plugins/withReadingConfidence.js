const { withLibraryFile } = require('./libraryFile');

const LINE = 'lineMap.putString("text", line.text)';

/**
 * How sure the phone's reader is of a line: a misread dish must not count as checked for allergens.
 * 0 is no answer.
 */
module.exports = (config) =>
  withLibraryFile(config, {
    library: 'rn-mlkit-ocr',
    file: 'android/src/main/java/com/rnmlkitocr/RnMlkitOcrModule.kt',
    from: LINE,
    to: `${LINE}
              if (line.confidence > 0f) lineMap.putDouble("confidence", line.confidence.toDouble())`,
  });
