import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from './app/app';
import { appConfig } from './app/app.config';
import { hideSplash } from './app/core/device/status-bar';
import { TOKEN_KEY } from './app/core/session/authentication.service';

async function start() {
  if (localStorage.getItem(TOKEN_KEY)) import('./app/tabs.routes').catch(() => undefined); // a round trip earlier
  const answer = await fetch('assets/settings.json');
  if (!answer.ok) throw new Error(`assets/settings.json: ${answer.status}`);
  await bootstrapApplication(AppComponent, appConfig(await answer.json()));
}

start()
  .catch((error: unknown) => {
    console.error(error);
    document.body.textContent =
      'The app could not start: its settings can’t be read. Please close it and open it again.';
  })
  .finally(hideSplash);
