// Makes pictures smaller beside the page, which goes on meanwhile. A request is { id, call, with }.
const calls = {
  async toJpeg({ source, crop, resize, quality }) {
    const picture = await (crop
      ? createImageBitmap(source, crop.originX, crop.originY, crop.width, crop.height)
      : createImageBitmap(source));
    const { width, height } = picture;
    const scale = !resize ? 1 : resize.width ? resize.width / width : resize.height / height;
    const canvas = new OffscreenCanvas(Math.round(width * scale), Math.round(height * scale));
    canvas.getContext('2d').drawImage(picture, 0, 0, canvas.width, canvas.height);
    picture.close();
    const jpeg = await canvas.convertToBlob({ type: 'image/jpeg', quality });
    return { jpeg, width: canvas.width, height: canvas.height };
  },
};

onmessage = async ({ data: { id, call, with: given } }) => {
  try {
    postMessage({ id, result: await calls[call](given) });
  } catch (error) {
    postMessage({ id, error: String(error.message || error) });
  }
};
