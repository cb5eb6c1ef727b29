/*
 * Registers a small page for each outside address in the settings, so that following such a link
 * in the app shows a line of text, and for course videos a film as well. The pages are built once,
 * when the room opens, and sent unchanged for every request.
 */
import settings from '../../src/assets/settings.json' with { type: 'json' };
import { room } from '../department/room.ts';

/**
 * Muted because browsers commonly block autoplay with sound; `playsinline` keeps phones from
 * switching to full screen.
 */
const FILM = `<video controls autoplay muted playsinline width="100%" src="${settings.dataCdnUrl}course-film.webm"></video>`;

/** Addresses outside the department that the app opens: each page says what it stands for. */
export const outside = room({
  data: () => undefined,
  open({ server }) {
    const pages = [
      [settings.storePageUrl, "The app's page in the app store"],
      [settings.messagingGroupUrl, "The department's group on a messaging service"],
      [settings.posterLinkUrl, 'A dashboard of the department'],
      [`${settings.languageSiteUrl}/level`, 'The guide on the language-learning site'],
      ...settings.courseVideoUrls.map((url, index) => [url, `Course video ${index + 1}`, FILM]),
    ];
    // Only the video rows have a third element; the others fall back to no film.
    for (const [address, text, film = ''] of pages) {
      const page = `<!doctype html>
<html lang="en">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>${text}</title>
  <body style="font: 20px system-ui; text-align: center; margin: 20vh 1em; color: #2176b9">${text}${film}</body>
</html>`;
      // Fastify rejects a second GET route for the same path, so the addresses in the settings
      // must differ.
      server.get(address, (_, reply) => reply.type('text/html; charset=utf-8').send(page));
    }
  },
});
