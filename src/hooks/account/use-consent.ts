import { reactive } from 'vue'

/**
 * Consent to the user agreement and the privacy policy, for `ConsentRow`. Without it nobody is logged in:
 *
 *     if (!(await consent.ask())) return
 *
 * With `staysOpen` the popup stays after a yes, until the page takes it away.
 */
export function useConsent({ given = false, staysOpen = false } = {}) {
  let answer: (given: boolean) => void = () => {}
  const consent = reactive({
    given,
    /** The popup is open. */
    isAsking: false,
    /** True at once when it was given before, else when the member gives it now. */
    async ask(): Promise<boolean> {
      if (consent.given) return true
      answer(false)
      consent.isAsking = true
      return new Promise((resolve) => (answer = resolve))
    },
    reply(given: boolean) {
      consent.given ||= given
      consent.isAsking = given && staysOpen
      answer(given)
    },
  })
  return consent
}

export type Consent = ReturnType<typeof useConsent>
