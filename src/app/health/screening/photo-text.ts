/** A photo as the text that an answer holds until it is uploaded. It carries the file's name. */
export async function photoText(file: File): Promise<string> {
  const address = await new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
  const name = encodeURIComponent(file.name).replaceAll('.', '%2E');
  return address.replace(';base64,', `;name=${name};base64,`);
}

export const isPhotoText = (answer: unknown): answer is string => String(answer).startsWith('data:');

export const photoName = (text: string) => decodeURIComponent(/^[^,]*;name=([^;,]+)/.exec(text)?.[1] ?? 'photo.jpg');

export async function photoFile(text: string): Promise<File> {
  const content = await (await fetch(text)).blob();
  return new File([content], photoName(text), { type: content.type.split(';')[0] });
}
