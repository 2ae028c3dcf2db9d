/*
 * Answers map requests from a short list of known streets and from places worked out on a grid. A
 * route reads the position out of the query text, refuses one that isn't a number, and hands the
 * rest on. nearest ties a position to one listed street, and placesAround makes up nine places
 * near a position, asking nearest for the city and street of each. No state is kept here between
 * requests.
 */
import { chanceOf, pick } from '../chance.ts'
import type { Studio } from '../core.ts'
import { drawMap } from '../media/pictures/map.ts'

/** Some places to be at: longitude, latitude, area code, city, district, street. */
const places = [
  [121.4737, 31.2304, '310101', '上海市', '黄浦区', '人民大道'],
  [121.4453, 31.2226, '310106', '上海市', '静安区', '南京西路'],
  [120.1551, 30.2741, '330106', '浙江省杭州市', '西湖区', '文三路'],
  [120.6994, 27.9943, '330302', '浙江省温州市', '鹿城区', '五马街'],
  [116.4551, 39.9219, '110105', '北京市', '朝阳区', '建国路'],
  [113.2644, 23.1291, '440104', '广东省广州市', '越秀区', '中山五路'],
  [114.0579, 22.5431, '440304', '广东省深圳市', '福田区', '深南大道'],
  [104.0657, 30.6595, '510104', '四川省成都市', '锦江区', '春熙路'],
  [113.4545, 30.3625, '429004', '湖北省', '仙桃市', '沔阳大道'],
] as const

type Place = (typeof places)[number]

/**
 * Distances are plain differences in degrees, good enough to choose a street but no measure of
 * metres. On a tie the earlier place in the list stays, and reduce has no starting value, so the
 * list must not be empty.
 */
function nearest(longitude: number, latitude: number) {
  const away = (one: Place) => Math.hypot(one[0] - longitude, one[1] - latitude)
  return places.reduce((a, b) => (away(b) < away(a) ? b : a))
}

const firstNames = ['梧桐', '桂语', '云栖', '锦绣', '望江', '青禾', '和悦', '知春', '听澜', '朗月']
const kinds = ['公寓', '花园', '小区', '大厦', '广场', '里（东门）', '创意园', '公馆']
/** Degrees between two made-up places. */
const spacing = 0.002

/** Made-up places around a position, the nearest first, and the same at each visit. */
function placesAround(longitude: number, latitude: number) {
  const steps = [-1, 0, 1]
  // The position's own grid cell and its eight neighbours. A longitude of 121.4737 is 60736.85
  // spacings, so its middle column is 60737, at 121.474. Positions close together share cells and
  // therefore see the same places.
  const cells = steps.flatMap((east) =>
    steps.map((north) => [Math.round(longitude / spacing) + east, Math.round(latitude / spacing) + north]),
  )
  return cells
    .map(([column = 0, row = 0]) => [column * spacing, row * spacing] as const)
    .sort(
      (a, b) => Math.hypot(a[0] - longitude, a[1] - latitude) - Math.hypot(b[0] - longitude, b[1] - latitude),
    )
    .map(([lng, lat]) => {
      // This text seeds the chance, so six fixed decimals keep rounding noise in the products from
      // changing a place. The draws below share one sequence: reordering them would rename places.
      const location = `${lng.toFixed(6)},${lat.toFixed(6)}`
      const chance = chanceOf(location)
      const [, , , cityname, adname, street] = nearest(lng, lat)
      const name = pick(chance, firstNames) + pick(chance, kinds)
      return {
        name,
        location,
        pname: '',
        cityname,
        adname,
        address: `${street}${Math.ceil(chance() * 900)}号`,
      }
    })
}

/** The map's web service: places, addresses of positions, the city that a request comes from, and pictures of the map. */
export function mapService({ app }: Studio) {
  app.get('/v3/geocode/regeo', ({ req }) => {
    const [lng = NaN, lat = NaN] = (req.query('location') ?? '').split(',').map(Number)
    // One sum tests both numbers, since NaN or an infinity in either makes it not finite. An empty
    // location fails too: it gives 0 and NaN.
    if (!Number.isFinite(lng + lat)) return Response.json({ status: '0', info: 'INVALID_PARAMS' })
    const [, , adcode, city, district, street] = nearest(lng, lat)
    return Response.json({
      status: '1',
      regeocode: {
        formatted_address: `${city}${district}${street}`,
        addressComponent: { adcode, district, streetNumber: { street } },
      },
    })
  })

  app.get('/v3/place/:kind', ({ req }) => {
    const [lng = NaN, lat = NaN] = (req.query('location') ?? '').split(',').map(Number)
    if (!Number.isFinite(lng + lat)) return Response.json({ status: '0', info: 'INVALID_PARAMS' })
    if (req.param('kind') === 'around') return Response.json({ status: '1', pois: placesAround(lng, lat) })
    // Each kind but "around" searches all made-up places, nine for each listed street, in the
    // order of the list. Without keywords the empty text matches every one.
    const pois = places
      .flatMap(([longitude, latitude]) => placesAround(longitude, latitude))
      .filter((one) =>
        `${one.cityname}${one.adname}${one.address}${one.name}`.includes(req.query('keywords') ?? ''),
      )
    return Response.json({ status: '1', pois })
  })

  app.get('/v3/ip', () => Response.json({ status: '1', adcode: '310000', city: '上海市' }))

  app.get('/v3/staticmap', ({ req }) => {
    const [longitude = 0, latitude = 0] = (req.query('location') ?? '').split(',').map(Number)
    const [width = 0, height = 0] = (req.query('size') ?? '').split('*').map(Number)
    const zoom = Number(req.query('zoom'))
    // The comparisons are negated so that NaN fails them as well: a missing zoom is refused, and
    // so is a zoom of exactly 9.
    if (![longitude, latitude].every(Number.isFinite) || !(width <= 1024 && height <= 1024) || !(zoom > 9))
      return Response.json({ status: '0', info: 'INVALID_PARAMS' })
    return new Response(drawMap({ longitude, latitude, zoom, width, height }), {
      headers: { 'Content-Type': 'image/svg+xml' },
    })
  })
}
