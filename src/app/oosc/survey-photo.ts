const MB = 1024 * 1024;

/** What every survey takes as a photo of the child. */
export const SURVEY_PHOTO = {
  kind: 'photo',
  camera: { limit: 3 * MB },
  gallery: { limit: 10 * MB, smallLetters: true },
} as const;
