import { localFiles } from '../files'
import { ServiceError } from '../service'

export async function loadImage(url: string): Promise<HTMLImageElement> {
  const image = new Image()
  image.src = url
  await image.decode().catch(() => {
    throw new ServiceError('bad-picture', '图片加载失败')
  })
  return image
}

/** A picture to draw with. It comes as a file, since one of another host would lock the canvas. */
export async function fetchPicture(url: string): Promise<HTMLImageElement> {
  const known = localFiles.find(url)
  if (known) return loadImage(url)
  const { path } = await localFiles.fetch(url)
  return loadImage(path).finally(() => localFiles.remove(path))
}
