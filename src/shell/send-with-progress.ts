/** `fetch` doesn't tell how much of a form has been sent; `XMLHttpRequest` does. */
export function sendWithProgress(
  url: string,
  { method = 'GET', headers, body, signal }: RequestInit,
  onProgress: (percent: number) => void,
): Promise<Response> {
  return new Promise((resolve, reject) => {
    const exchange = new XMLHttpRequest()
    exchange.open(method, url)
    // Headers can only be set between `open` and `send`.
    new Headers(headers).forEach((value, name) => exchange.setRequestHeader(name, value))
    exchange.responseType = 'blob'
    // `total` is 0 while the length is unknown, and nothing is reported then.
    exchange.upload.onprogress = ({ loaded, total }) => total && onProgress((loaded / total) * 100)
    // An error status such as 500 resolves too, as with `fetch`; only a failed or aborted exchange
    // rejects.
    exchange.onload = () => {
      const answer: Blob = exchange.response
      // An empty answer becomes null, since `Response` throws when a status such as 204 is given a
      // body.
      resolve(new Response(answer.size ? answer : null, { status: exchange.status }))
    }
    exchange.onerror = () => reject(new TypeError('Failed to send'))
    exchange.onabort = () => reject(signal?.reason)
    signal?.addEventListener('abort', () => exchange.abort())
    exchange.send(body as XMLHttpRequestBodyInit)
  })
}
