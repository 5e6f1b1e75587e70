/** Un dibujo de línea en una rejilla de 24 por 24, del color del texto que lo rodea. */
export const Trazo = ({ camino, tam }: { readonly camino: string; readonly tam: number }) => (
  <svg
    width={tam}
    height={tam}
    viewBox="0 0 24 24"
    fill="none"
    stroke="currentColor"
    strokeWidth={1.6}
    strokeLinecap="round"
    strokeLinejoin="round"
    aria-hidden="true"
    focusable="false"
  >
    <path d={camino} />
  </svg>
);
