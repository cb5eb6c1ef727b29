import { Capacitor } from '@capacitor/core';

/** Opens this app's page in the phone's settings, where permissions are granted. A browser has no such page. */
export async function openAppSettings() {
  if (!Capacitor.isNativePlatform()) return;
  const { NativeSettings, AndroidSettings, IOSSettings } = await import('capacitor-native-settings');
  await NativeSettings.open({ optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App });
}
