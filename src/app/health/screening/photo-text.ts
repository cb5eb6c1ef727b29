import { smaller } from '../../core/device/camera.service';
import { dataAddress } from '../../core/files/data-address';
import { splitName } from '../../core/files/file-name';

/** In bytes. A phone's database gives back no row of many megabytes. */
const LIMIT = 1024 * 1024;

/** A photo as the text that an answer holds until it is uploaded. It carries the file's name. */
export async function photoText(file: File): Promise<string> {
  const isLarge = file.size > LIMIT;
  const address = await dataAddress(isLarge ? await smaller(file) : file);
  const name = encodeURIComponent(isLarge ? `${splitName(file.name).filename}.jpg` : file.name).replaceAll('.', '%2E');
  return address.replace(';base64,', `;name=${name};base64,`);
}

export const isPhotoText = (answer: unknown): answer is string => String(answer).startsWith('data:');

export const photoName = (text: string) => decodeURIComponent(/^[^,]*;name=([^;,]+)/.exec(text)?.[1] ?? 'photo.jpg');

export async function photoFile(text: string): Promise<File> {
  const content = await (await fetch(text)).blob();
  return new File([content], photoName(text), { type: content.type.split(';')[0] });
}
