const MB = 1024 * 1024;

/** What every survey takes as a photo of the child. */
export const SURVEY_PHOTO = {
  kind: 'photo',
  camera: { limit: 3 * MB, size: { width: 200, height: 200, quality: 100 } },
  gallery: { limit: 10 * MB, smallLetters: true },
} as const;
