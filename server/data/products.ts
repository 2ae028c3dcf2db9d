/** New in the mall: name, picture, price in yuan, and what is paid with a membership card. */
export const productRows: [name: string, picture: string, price: string, card?: string][] = [
  ['天然橡胶瑜伽垫', 'mat', '328.00', '268.00'],
  ['软木瑜伽砖（两块）', 'block', '89.00'],
  ['随行保温杯', 'bottle', '129.00', '99.00'],
  ['荞麦冥想蒲团', 'cushion', '168.50', '138.00'],
]
