import { createPort, unavailable } from '@/platform/port'

/** Whether the person can take pictures of the screen. A browser has no say in it. */
export const screenshots = createPort<{ allow(isAllowed: boolean): Promise<void> }>({ allow: unavailable })
