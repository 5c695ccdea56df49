import type { Plugin } from 'postcss'

/**
 * Sizes in `rpx` are 750 to the width of the window; `--rpx` in `src/tokens.css` caps it for wide windows.
 * The control kit is drawn for a width of 375, so its pixels count double.
 */
export function rpx(): Plugin {
  return {
    postcssPlugin: 'rpx',
    Declaration(declaration) {
      const isKit = declaration.source?.input.file?.includes('/vant/')
      const unit = isKit ? /(?<![\w#.-])(-?[\d.]+)px\b/g : /(?<![\w#.-])(-?[\d.]+)rpx\b/g
      declaration.value = declaration.value.replace(unit, (_, size) =>
        Number(size) ? `calc(${isKit ? 2 * size : size} * var(--rpx))` : '0px',
      )
    },
  }
}
