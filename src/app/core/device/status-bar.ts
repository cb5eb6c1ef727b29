import { Capacitor } from '@capacitor/core';
import { SplashScreen } from '@capacitor/splash-screen';
import { StatusBar, Style } from '@capacitor/status-bar';

/** Light text on the app's blue; a browser has no status bar. */
export async function paintStatusBar(color = '#2176b9') {
  document.documentElement.style.setProperty('--app-status-bar', color);
  if (!Capacitor.isNativePlatform()) return;
  await StatusBar.setStyle({ style: Style.Dark });
  await StatusBar.setBackgroundColor({ color });
}

export async function hideSplash() {
  if (Capacitor.isNativePlatform()) await SplashScreen.hide();
}
