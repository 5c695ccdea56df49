/** How the window of a page looks. What is left out is the default: a title bar, black on light grey, nothing special. */
export interface Route {
  title: string
  /** One of the tab pages: first-level, kept alive, reached by switching tabs or by a relaunch. */
  tab?: true
  /** Without the runtime's title bar. */
  bar?: false
  barColor?: string
  barText?: 'white'
  ground?: string
  /** Pulling down shows the indicator and runs the page's refresh. */
  pullDown?: true
  /** The keyboard shrinks the page instead of pushing it up. */
  keyboard?: 'resize'
  bounce?: false
  /** The page scrolls areas of its own. */
  scroll?: false
}

export interface Tab {
  path: string
  text: string
  icon: TabIcon
}

/** Paths on a ground of 24 by 24. */
export interface TabIcon {
  /** Filled while the tab is selected. */
  body: string
  /** A line upon it. */
  mark?: string
}
