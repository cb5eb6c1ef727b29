// Capacitor runs this after each `cap add` and `cap sync`: what this app needs in the Android project, which is generated.
import { readFileSync, writeFileSync } from 'node:fs';

const MAIN = 'android/app/src/main';

/** Where the device is, and, on older phones, the folder of downloads. */
const PERMISSIONS = [
  'ACCESS_COARSE_LOCATION"',
  'ACCESS_FINE_LOCATION"',
  'READ_EXTERNAL_STORAGE" android:maxSdkVersion="32"',
  'WRITE_EXTERNAL_STORAGE" android:maxSdkVersion="29"',
];

/** Pupils' data stays out of the phone's backups. */
const ATTRIBUTES = {
  allowBackup: 'false',
  fullBackupContent: 'false',
  dataExtractionRules: '@xml/data_extraction_rules',
  requestLegacyExternalStorage: 'true',
};
const EXCLUDED = ['root', 'database', 'sharedpref', 'external', 'file'];

function edit(file, change) {
  const text = readFileSync(file, 'utf8');
  writeFileSync(file, change(text));
}

function manifest(text) {
  for (const [name, value] of Object.entries(ATTRIBUTES)) {
    text = text.replace(new RegExp(`\\s+android:${name}="[^"]*"`), '');
    text = text.replace('<application', `<application\n        android:${name}="${value}"`);
  }
  for (const permission of PERMISSIONS) {
    const line = `    <uses-permission android:name="android.permission.${permission} />\n`;
    if (!text.includes(line)) text = text.replace('</manifest>', `${line}</manifest>`);
  }
  return text;
}

if (process.env.CAPACITOR_PLATFORM_NAME === 'android') {
  // The server names the version that it expects; an app of another one is sent away to be updated.
  const { version } = JSON.parse(readFileSync('package.json', 'utf8'));
  edit('android/app/build.gradle', (text) => text.replace(/versionName ".*"/, `versionName "${version}"`));
  edit(`${MAIN}/AndroidManifest.xml`, manifest);
  const rules = EXCLUDED.map((domain) => `<exclude domain="${domain}" />`).join('');
  writeFileSync(
    `${MAIN}/res/xml/data_extraction_rules.xml`,
    `<?xml version="1.0" encoding="utf-8"?>
<data-extraction-rules><cloud-backup>${rules}</cloud-backup><device-transfer>${rules}</device-transfer></data-extraction-rules>
`,
  );
}
