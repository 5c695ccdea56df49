/** What people thank each other with, by name. */
export const gifts: Record<string, string> = {
  tea: `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240" viewBox="0 0 120 120">
<ellipse cx="56" cy="98" rx="44" ry="7" fill="#E8D3BF"/>
<path d="M84 58h10a12 12 0 0 1 0 26H80" fill="none" stroke="#F2A68B" stroke-width="7" stroke-linecap="round"/>
<path d="M22 50h66v20c0 16-12 26-33 26S22 86 22 70Z" fill="#F6B79E"/>
<path d="M22 50h18v44c-12-4-18-12-18-24Z" fill="#FBD0BD"/>
<ellipse cx="55" cy="50" rx="33" ry="8" fill="#FCE9DA"/>
<ellipse cx="55" cy="51" rx="27" ry="5.5" fill="#B97A4B"/>
<g fill="none" stroke="#CBDDE6" stroke-width="5" stroke-linecap="round">
<path d="M43 36c-5-7 5-10 0-18"/><path d="M57 34c-5-8 5-12 0-21"/><path d="M71 36c-5-7 5-10 0-18"/>
</g>
</svg>`,
}
