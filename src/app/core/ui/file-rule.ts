import { PhotoSize } from '../device/camera.service';
import { extensionOf, splitName } from '../files/file-name';

/** What a field accepts, and what it says to the rest. */
export interface FileRule {
  /** In bytes; a file of just that size passes. */
  limit?: number;
  tooLarge?: string;
  /** Extensions in small letters. */
  types?: readonly string[];
  wrongType?: string;
  /** What is offered to choose from, as a file input takes it; else the types. */
  accept?: string;
  /** Refuses extensions in capitals. */
  smallLetters?: boolean;
  /** Takes what stands between the first two dots for the extension: refuses "visit.2026.jpg". */
  firstDot?: boolean;
  /** In place of extensions: media types, which are judged before the size. */
  media?: readonly string[];
  /** A refusal is only a warning, or only that of a wrong type. */
  mild?: boolean | 'type';
  /** Of a photo: the user of a phone cuts it to size. */
  crop?: boolean;
  /** Of a photo from the camera. */
  size?: PhotoSize;
}

const MB = 1024 * 1024;
export const PICTURES = ['jpg', 'jpeg', 'png'];

/** Why a file is not accepted; undefined when it is. */
export function refusalOf(file: File, rule: FileRule): string | undefined {
  const { limit = 3 * MB, tooLarge, types, wrongType, smallLetters, firstDot, media } = rule;
  if (media && !media.includes(file.type)) return wrongType;
  if (file.size > limit) {
    return tooLarge ?? `File Can\`t uploaded because Image size should not exceed ${limit / MB} MB`;
  }
  const name = firstDot ? file.name.split('.', 2).join('.') : file.name;
  const extension = smallLetters ? splitName(name).ext : extensionOf(name);
  return !types || types.includes(extension) ? undefined : (wrongType ?? 'File Type Not Valid.');
}

export function kindOf(name: string): 'picture' | 'video' | 'document' {
  const extension = extensionOf(name);
  if (extension === 'mp4') return 'video';
  return !extension || PICTURES.includes(extension) ? 'picture' : 'document';
}
