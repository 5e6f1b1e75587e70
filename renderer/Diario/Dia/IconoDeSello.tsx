import type { Sello } from "../../../comun/aspecto/cuaderno.ts";

const TRAZOS: Readonly<Record<Sello, string>> = {
  hoja: "M4.5 19.5C4 10.5 9.5 4.2 20 4c.3 10.4-5.6 16-13.4 15.2M4.5 19.5c2.8-5 6-8 10-10.2",
  luna: "M19.8 14.6A8.2 8.2 0 1 1 10 4.2a6.6 6.6 0 0 0 9.8 10.4z",
  sol: "M12 8.2a3.8 3.8 0 1 0 0 7.6 3.8 3.8 0 0 0 0-7.6zM12 2.8v2M12 19.2v2M2.8 12h2M19.2 12h2M5.5 5.5l1.4 1.4M17.1 17.1l1.4 1.4M18.5 5.5l-1.4 1.4M6.9 17.1l-1.4 1.4",
  nube: "M7.2 18.5a4 4 0 0 1-.4-8 5.6 5.6 0 0 1 10.7 1.2 3.5 3.5 0 0 1-.3 6.8z",
  ola: "M2.5 10.5c2.4 0 2.4-2.6 4.8-2.6s2.4 2.6 4.7 2.6 2.4-2.6 4.8-2.6 2.4 2.6 4.7 2.6M2.5 16.5c2.4 0 2.4-2.6 4.8-2.6s2.4 2.6 4.7 2.6 2.4-2.6 4.8-2.6 2.4 2.6 4.7 2.6",
  taza: "M4.5 10.5h12v5a4.5 4.5 0 0 1-4.5 4.5H9a4.5 4.5 0 0 1-4.5-4.5zM16.5 12h1.2a2.6 2.6 0 0 1 0 5.2h-1.5M8.4 7.6c-1-1.3 1-2.1 0-3.6M12.4 7.6c-1-1.3 1-2.1 0-3.6",
  llave: "M8 11.8a4.2 4.2 0 1 0 0 8.4 4.2 4.2 0 0 0 0-8.4zM11 13l8.8-8.8M16.4 7.6l2.8 2.8M13.6 10.4l1.9 1.9",
  flor: "M12 6.1c-1.5-3.4-5.3-1.4-3.8 1.2-3 .3-2.4 4.2.6 3.7-.7 2.9 3.2 3.4 3.2.7 0 2.7 3.9 2.2 3.2-.7 3 .5 3.6-3.4.6-3.7C17.3 4.7 13.5 2.7 12 6.1zM12 12.6V21.2M12 18.6c2.9.3 4.8-1 5.3-3.3-2.7-.2-4.7.8-5.3 3.3",
  estrella: "m12 3.4 2.6 5.5 6 .8-4.4 4.2 1.1 6L12 17l-5.3 2.9 1.1-6L3.4 9.7l6-.8z",
  sobre: "M3.5 6.5h17v11.5h-17zM3.5 7l8.5 6.4L20.5 7",
};

interface Props {
  readonly sello: Sello;
  readonly tam?: number;
}

export const IconoDeSello = ({ sello, tam = 22 }: Props) => (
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
  >
    <path d={TRAZOS[sello]} />
  </svg>
);
