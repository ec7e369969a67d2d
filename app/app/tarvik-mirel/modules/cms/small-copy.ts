/** An address that holds the picture itself, so that it can be kept. */
export function addressOf(picture: Blob): Promise<string> {
  const reader = new FileReader();
  reader.readAsDataURL(picture);
  return new Promise((resolve) => {
    reader.onload = () => resolve(reader.result as string);
  });
}

/** A copy whose longer side has that many pixels at most: the photos of a camera would take the page hundreds of megabytes. */
export async function smallCopy(file: File, side: number): Promise<Blob> {
  const image = new Image();
  image.src = URL.createObjectURL(file);
  try {
    await new Promise((resolve, reject) => Object.assign(image, { onload: resolve, onerror: reject }));
    const scale = Math.min(1, side / Math.max(image.width, image.height));
    const [width, height] = [Math.ceil(image.width * scale), Math.ceil(image.height * scale)];
    // From the file itself, a picture is decoded while the page goes on; only drawings need their element.
    const small = await createImageBitmap(file.type === 'image/svg+xml' ? image : file, {
      resizeWidth: width,
      resizeHeight: height,
      resizeQuality: 'high',
    });
    const canvas = new OffscreenCanvas(width, height);
    canvas.getContext('2d')!.drawImage(small, 0, 0);
    return await canvas.convertToBlob({ type: 'image/webp' });
  } finally {
    URL.revokeObjectURL(image.src);
  }
}
