/** Yuan are added and compared in fen: 2.01 less 1 is 1.01, not 1.0099999999999998. */
export const toFen = (yuan: number | string | undefined) => Math.round(Number(yuan || 0) * 100)
