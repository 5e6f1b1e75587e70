/** Un contorno relleno en una caja de 100 × 100. */
export interface PiezaDeLogotipo {
  readonly d: string;
  readonly transform?: string;
  /** Tiene huecos: lo que queda dentro de otro trazo no se rellena. */
  readonly calada?: boolean;
}

const REFLEJO = "translate(100 0) scale(-1 1)";

/** La pieza y su reflejo sobre el eje de la caja: el giro va antes que lo que la pieza traiga puesto. */
const conSuReflejo = (pieza: PiezaDeLogotipo): PiezaDeLogotipo[] => [
  pieza,
  { ...pieza, transform: `${pieza.transform ?? ""} ${REFLEJO}`.trim() },
];

const HOJA =
  "M47.5 22C36 10 17 5-3 8.5c-2.5.4-4 2-4 4.5v56c0 3 2 4.6 5 4.2 18-2.2 35 1.8 45.5 11.8 1.8 1.7 4 .8 4-1.5z";
const FUSTE =
  "M34.6 21H49.3V70H31z" +
  "M36.8 27 33.9 64.4a1.2 1.2 0 0 0 2.4.2L38.9 27.2a1.05 1.05 0 0 0-2.1-.2z" +
  "M41 27 39.1 64.4a1.2 1.2 0 0 0 2.4.1L43.1 27.1a1.05 1.05 0 0 0-2.1-.1z" +
  "M45.2 27 44.3 64.4a1.2 1.2 0 0 0 2.4.1L47.3 27.1a1.05 1.05 0 0 0-2.1-.1z";
const BASA = "M28.6 86.5H49.3V94H25.4c-1.3 0-2-1.5-1.2-2.5l3-4.3c.3-.4.8-.7 1.4-.7z";
const ALA =
  "M31 40C19 40 8 33 2.5 19c-1.5 17 9 32 27.6 35.5z" +
  "M29.8 57.3C19 55.5 10.5 49 6 39.5 6 54 15 66 28.9 69.2z" +
  "M28.6 72C21.5 70 15 65 11.5 58.5c1 11 7 19 16.3 22z";

/** Un libro abierto sobre una columna con alas. */
export const piezasDelEmblema: readonly PiezaDeLogotipo[] = [
  ...conSuReflejo({ d: HOJA, transform: "translate(50 0) scale(0.4) translate(-50 0)" }),
  ...conSuReflejo({ d: FUSTE, transform: "translate(0 14)", calada: true }),
  ...conSuReflejo({ d: BASA }),
  ...conSuReflejo({ d: ALA }),
];
