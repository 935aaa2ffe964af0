module.exports = {
  dependencies: {
    // This package carries an outdated file that makes Expo leave it out of the native project.
    'onnxruntime-react-native': {
      platforms: {
        android: {
          packageImportPath: 'import ai.onnxruntime.reactnative.OnnxruntimePackage;',
          packageInstance: 'new OnnxruntimePackage()',
        },
      },
    },
    // Comes with the speech engine, whose downloads the app doesn't use. Stores would ask what its
    // service is for.
    '@kesha-antonov/react-native-background-downloader': { platforms: { android: null } },
  },
};
