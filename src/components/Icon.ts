import { type FunctionalComponent, h } from 'vue'

/** Line drawings on a ground of 24 by 24, named by what they show. */
const drawings = {
  add: 'M12 6v12M6 12h12',
  bell: 'M6 17V11a6 6 0 0 1 12 0v6zM4 17h16M10 20h4',
  bin: 'M5 7h14M9.5 7V4.5h5V7M7 7l.8 12.5h8.4L17 7',
  block: 'M12 3.5a8.5 8.5 0 1 0 0 17 8.5 8.5 0 0 0 0-17M6 6l12 12',
  book: 'M4 5.5c3-1 6-.5 8 1 2-1.5 5-2 8-1V18c-3-1-6-.5-8 1-2-1.5-5-2-8-1zM12 6.5V19',
  bubble: 'M4 5h16v11H9l-5 4zM8.5 10.5h.1M12 10.5h.1M15.5 10.5h.1',
  checklist: 'm4 7 1.5 1.5L8 6m-4 6.5L5.5 14 8 11.5M11.5 7.5H20M11.5 13H20M11.5 18.5H20M4 18l1.5 1.5L8 17',
  clock: 'M12 3.5a8.5 8.5 0 1 0 0 17 8.5 8.5 0 0 0 0-17M12 7.5V12l3 2',
  close: 'm7 7 10 10M17 7 7 17',
  copy: 'M9 9h10v11H9zM15 9V4H5v11h4',
  down: 'm7 10 5 5 5-5',
  flip: 'M4 10a8 8 0 0 1 14.5-3.5L20 8M20 4v4h-4M20 14a8 8 0 0 1-14.5 3.5L4 16M4 20v-4h4',
  frown: 'M12 3a9 9 0 1 0 0 18 9 9 0 0 0 0-18M9 9.5v.1M15 9.5v.1M8.5 16.2c1.8-2.3 5.2-2.3 7 0',
  gift: 'M4 10h16v10H4zM3 6.5h18V10H3zM12 6.5V20M12 6.5C9 6.5 7 5.5 7 4s3-2 5 2.5C14 2 17 2.5 17 4s-2 2.5-5 2.5',
  hangUp:
    'M3.5 14.8c-.6-1.6-.4-3.2.8-4.2 4.6-3.6 10.8-3.6 15.4 0 1.2 1 1.4 2.6.8 4.2l-4.2-1-.3-2.7a12 12 0 0 0-8 0l-.3 2.7z',
  headset: 'M5 14v-3a7 7 0 0 1 14 0v3M5 12.5H3.5V17H6v-4.5zM19 12.5h1.5V17H18v-4.5zM18.5 17c0 2.5-2 3.5-5 3.5',
  heart: 'M12 20s-7.5-4.6-7.5-10A4.3 4.3 0 0 1 12 7.3 4.3 4.3 0 0 1 19.5 10c0 5.4-7.5 10-7.5 10z',
  home: 'm4 11 8-7 8 7v9h-5.5v-5.5h-5V20H4z',
  keyboard:
    'M12 2.5a9.5 9.5 0 1 0 0 19 9.5 9.5 0 0 0 0-19M7.5 9.5h0M10.5 9.5h0M13.5 9.5h0M16.5 9.5h0M7.5 12.5h0M10.5 12.5h0M13.5 12.5h0M16.5 12.5h0M9.5 15.5h5',
  lock: 'M6 11h12v9H6zM8.5 11V8a3.5 3.5 0 0 1 7 0v3',
  meh: 'M12 3a9 9 0 1 0 0 18 9 9 0 0 0 0-18M9 9.5v.1M15 9.5v.1M8.5 15.2h7',
  microphone: 'M12 3.5a3 3 0 0 0-3 3v5a3 3 0 0 0 6 0v-5a3 3 0 0 0-3-3M5.5 11a6.5 6.5 0 0 0 13 0M12 17.5V21',
  microphoneOff:
    'M9 7V6.5a3 3 0 0 1 6 0v5M14 14a3 3 0 0 1-5-2.5V10M5.5 11a6.5 6.5 0 0 0 10.5 5.1M18.5 11a6.5 6.5 0 0 1-.5 2.5M12 17.5V21M4 4l16 16',
  more: 'M5.5 12h.1M12 12h.1M18.5 12h.1',
  newcomer: 'M10 11.5a3.5 3.5 0 1 0 0-7 3.5 3.5 0 0 0 0 7M3.5 20c.5-4 3-6 6.5-6 1.5 0 2.8.4 3.9 1.1M18 14v6M15 17h6',
  pause: 'M12 3a9 9 0 1 0 0 18 9 9 0 0 0 0-18M10 9v6M14 9v6',
  pencil: 'M4.5 19.5l1-4.5L16 4.5l3.5 3.5L9 18.5zM13.5 7l3.5 3.5',
  person: 'M12 11.5a3.8 3.8 0 1 0 0-7.6 3.8 3.8 0 0 0 0 7.6M5 20c.6-4 3.3-6 7-6s6.4 2 7 6z',
  phone:
    'M6.5 3.5 9.7 4l1.3 4-2 1.8a12 12 0 0 0 5.2 5.2l1.8-2 4 1.3.5 3.2c0 1.7-1.3 3-3 3C10.3 20.5 3.5 13.7 3.5 6.5c0-1.7 1.3-3 3-3z',
  picture: 'M4 5h16v14H4zM4 16l4.5-4.5L13 16l2.5-2.5L20 17.5M15.5 9.5v.1',
  place: 'M12 21s-7-6.2-7-11a7 7 0 0 1 14 0c0 4.8-7 11-7 11zM12 7.6a2.4 2.4 0 1 0 0 4.8 2.4 2.4 0 0 0 0-4.8',
  play: 'M12 3a9 9 0 1 0 0 18 9 9 0 0 0 0-18M10 8.5v7l5.5-3.5z',
  plus: 'M12 2.5a9.5 9.5 0 1 0 0 19 9.5 9.5 0 0 0 0-19M12 7.5v9M7.5 12h9',
  question:
    'M12 3.5a8.5 8.5 0 1 0 0 17 8.5 8.5 0 0 0 0-17M9.5 9.8c0-1.4 1.1-2.3 2.5-2.3s2.5.9 2.5 2.2c0 1.7-2.5 1.9-2.5 3.6M12 16.3v.1',
  quote: 'M10 7H5v6h5V7m0 6c0 3-2 4-4 4.5M19 7h-5v6h5V7m0 6c0 3-2 4-4 4.5',
  receipt: 'M6 3h12v18l-3-2-3 2-3-2-3 2zM9.5 8.5h5M9.5 12h5',
  right: 'm9 5 7 7-7 7',
  search: 'M11 4.5a6.5 6.5 0 1 0 0 13 6.5 6.5 0 0 0 0-13M16 16l4.5 4.5',
  smile: 'M12 3a9 9 0 1 0 0 18 9 9 0 0 0 0-18M9 9.5v.1M15 9.5v.1M8 13.8c1.8 3.2 6.2 3.2 8 0',
  share: 'M14 5l6 6-6 6v-3.5C9 13.5 6 15 4 18.5c.3-6 4-10 10-10z',
  sound: 'M12 2.5a9.5 9.5 0 1 0 0 19 9.5 9.5 0 0 0 0-19M8.5 10.5v3M12 8v8M15.5 10.5v3',
  speaker: 'M4 9.5h3.5L12 5.5v13l-4.5-4H4zM15.5 9.5a4 4 0 0 1 0 5M18 7a7.5 7.5 0 0 1 0 10',
  speakerOff: 'M4 9.5h3.5L12 5.5v13l-4.5-4H4zM16 10l4 4M20 10l-4 4',
  talk: 'M4 5.5h16v11h-9L6.5 20v-3.5H4z',
  tick: 'm7 12.5 3.5 3.5L17 9',
  ticket: 'M3 7h18v3.5a1.5 1.5 0 0 0 0 3V17H3v-3.5a1.5 1.5 0 0 0 0-3zM14 7v10',
  ticks: 'm3 12.5 4 4 8.5-9M11.5 15.5l1 1 8.5-9',
  top: 'M5 4.5h14M12 20V9m-5 5 5-5 5 5',
  undo: 'M8 5 4 9l4 4M4 9h10a5 5 0 0 1 0 10H8',
  unlocked: 'M6 11h12v9H6zM8.5 11V8a3.5 3.5 0 0 1 6.8-1.2',
  video: 'M3.5 7h11v10h-11zM14.5 10.5l6-3v9l-6-3',
  videoOff: 'M3.5 7h11v10h-11zM14.5 10.5l6-3v9l-6-3M4 4l16 16',
  warning: 'M12 4 3 19.5h18zM12 10v4.5M12 17.2v.1',
} as const

export type IconName = keyof typeof drawings

/** In the colour of the text, as wide as its place. Plain attributes, so that any style of the parent wins. */
export const Icon: FunctionalComponent<{ name: IconName }> = ({ name }) =>
  h(
    'svg',
    {
      viewBox: '0 0 24 24',
      display: 'block',
      fill: 'none',
      stroke: 'currentcolor',
      'stroke-width': 1.8,
      'stroke-linecap': 'round',
      'stroke-linejoin': 'round',
      'aria-hidden': 'true',
    },
    h('path', { d: drawings[name] }),
  )
Icon.props = ['name']
