/** The value that occurs most often; of several, the first. */
export function favouriteOf<Value>(values: Value[]): Value | undefined {
  const countOf = (value: Value) => values.filter((other) => other === value).length
  return [...new Set(values)].sort((a, b) => countOf(b) - countOf(a))[0]
}
