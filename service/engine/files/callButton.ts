const phone =
  'M6.5 3.5 9.7 4l1.3 4-2 1.8a12 12 0 0 0 5.2 5.2l1.8-2 4 1.3.5 3.2c0 1.7-1.3 3-3 3C10.3 20.5 3.5 13.7 3.5 6.5c0-1.7 1.3-3 3-3z'
const camera = 'M3.5 7h11v10h-11zM14.5 10.5l6-3v9l-6-3'

/** What the call box shows for a line: a receiver, or a camera. */
export const drawCallButton = (isVideo: boolean): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240" viewBox="0 0 120 120">
<linearGradient id="g" x2="1" y2="1"><stop stop-color="#1A7ABC"/><stop offset="1" stop-color="#1474B6"/></linearGradient>
<circle cx="60" cy="60" r="60" fill="url(#g)"/>
<path transform="translate(30 30) scale(2.5)" d="${isVideo ? camera : phone}" fill="#fff" stroke="#fff" stroke-linejoin="round"/>
</svg>`
