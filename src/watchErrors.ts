import { errorText, reportError } from './utils/network/http'
import { hasConsent } from './utils/session/privacyConsent'

// Whatever nobody has caught comes here, also while the other modules load. A request tells about the phone.
const report = (error: unknown) => hasConsent() && reportError('component', errorText(error))
addEventListener('error', ({ error }) => error && report(error))
addEventListener('unhandledrejection', ({ reason }) => reason instanceof Error && report(reason))
