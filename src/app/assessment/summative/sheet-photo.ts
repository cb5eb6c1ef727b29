import { dataAddress } from '../../core/files/data-address';
import { splitName } from '../../core/files/file-name';
import { Code } from '../../core/http/envelope';

/** The school, window, class and section that a sheet belongs to. */
export interface SheetPlace {
  /** The photos outlive a logout, and the windows are the same in every school. */
  udise_code: Code;
  asses_id: Code;
  class_studying_id: Code;
  class_section: Code;
}

/** The photo of an answer sheet, also as the device keeps it. */
export interface SheetPhoto extends SheetPlace {
  /** Its place on the device; without it the photo is only on the page. */
  id?: number;
  imgUnId: string;
  bucketName: string;
  filename: string;
  ext: string;
  expiry: number;
  /** The photo as a `data:` address, in two parts; the second one is `imageData` too. */
  base: string[];
  imageData: string;
  /** Where the storage has it, once it is uploaded. */
  key?: string;
}

export async function photoOf(file: File, place: SheetPlace, bucketName: string): Promise<SheetPhoto> {
  const base = (await dataAddress(file)).split('base64,');
  const imgUnId = crypto.randomUUID();
  return { ...place, ...splitName(file.name), imgUnId, bucketName, expiry: 300, base, imageData: base[1] };
}

export const addressOf = ({ base }: SheetPhoto) => base.join('base64,');

export async function fileOf(photo: SheetPhoto): Promise<File> {
  const content = await (await fetch(addressOf(photo))).blob();
  return new File([content], `${photo.filename}.${photo.ext}`, { type: content.type });
}
