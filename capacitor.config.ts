/** The native shell. `npm run phones` hands it the settings that scripts/release.mjs lists. */
export default {
  appId: 'app.orvane.field',
  appName: 'Orvane',
  webDir: 'dist',
  // A company's own server may lack HTTPS; its pictures and pages must show all the same.
  android: { allowMixedContent: true, minWebViewVersion: 92 },
  plugins: {
    CapacitorHttp: { enabled: true },
    // The app shows what arrives while it runs.
    PushNotifications: { presentationOptions: [] },
    LiveUpdate: {
      // Without a key the plugin would take any package; with one that is none it takes no package.
      publicKey: process.env.ORVANE_UPDATE_KEY || 'none',
      readyTimeout: 20_000,
      autoDeleteBundles: true,
    },
    QorScannerModule: { makers: (process.env.ORVANE_HANDHELD_MAKERS ?? '').split(',').filter(Boolean) },
  },
}
