const circulo = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`;
const punto = (x: number, y: number) => circulo(x, y, 0.55);
const caja = (x: number, y: number, ancho: number, alto: number, r: number) =>
  `M${x + r} ${y}h${ancho - 2 * r}a${r} ${r} 0 0 1 ${r} ${r}v${alto - 2 * r}a${r} ${r} 0 0 1 ${-r} ${r}` +
  `h${2 * r - ancho}a${r} ${r} 0 0 1 ${-r} ${-r}v${2 * r - alto}a${r} ${r} 0 0 1 ${r} ${-r}z`;

/** Dientes repartidos por igual, con los flancos algo abiertos para que a 18 px no se empasten. */
function rueda(dientes: number, fuera: number, dentro: number): string {
  const paso = (2 * Math.PI) / dientes;
  const en = (radio: number, angulo: number) =>
    `${(12 + radio * Math.sin(angulo)).toFixed(2)} ${(12 - radio * Math.cos(angulo)).toFixed(2)}`;
  let trazo = "";
  for (let i = 0; i < dientes; i++) {
    const a = i * paso;
    trazo += `${i ? "L" : "M"}${en(fuera, a - paso * 0.17)}L${en(fuera, a + paso * 0.17)}`;
    trazo += `L${en(dentro, a + paso * 0.3)}A${dentro} ${dentro} 0 0 1 ${en(dentro, a + paso * 0.7)}`;
  }
  return `${trazo}z`;
}

/**
 * Todos los dibujos, sobre una cuadrícula de 24 y sólo con trazo. Caben entre 3 y 21: lo que se salga de ahí
 * pesa más que sus vecinos en la barra lateral.
 */
export const CONJUNTO_DE_ICONOS = {
  control:
    caja(3.5, 3.5, 7, 9.5, 2) + caja(3.5, 16.5, 7, 4, 1.8) + caja(13.5, 3.5, 7, 4, 1.8) + caja(13.5, 11, 7, 9.5, 2),
  estudios: "M12 4.8 2.6 9.4 12 14l9.4-4.6zM6.2 11.4v4.8c0 1.5 2.6 2.8 5.8 2.8s5.8-1.3 5.8-2.8v-4.8M21.4 9.4v5.4",
  biblioteca: "M12 6.9C9.9 5.3 7 4.6 3 4.8v12.9c4-.2 6.9 .5 9 2.1 2.1-1.6 5-2.3 9-2.1V4.8c-4-.2-6.9 .5-9 2.1zv12.9",
  examinacion: caja(5, 3, 14, 18, 2.4) + "M8.6 8h6.8M8.6 12h6.8M8.6 16h3.6",
  repaso: "M20.2 4.2v4.6h-4.6M19.8 8.8A8.6 8.6 0 1 0 20.6 12.4" + circulo(12, 12, 0.8),
  calendario: caja(3.5, 5, 17, 15.5, 2.6) + "M3.5 10.2h17M8 3v4M16 3v4",
  tareas: "m3.2 7 2 2 3.6-4M12.4 7h8.4M3.2 16.6l2 2 3.6-4M12.4 16.6h8.4",
  diario:
    "M5 18.4V5.6A2.6 2.6 0 0 1 7.6 3h10A1.4 1.4 0 0 1 19 4.4v15.2a1.4 1.4 0 0 1-1.4 1.4h-10A2.6 2.6 0 0 1 5 18.4zm0 0a2.6 2.6 0 0 1 2.6-2.6H19M9.2 7.6h5.6",
  orvela: "M9.2 17.4c0-1.5-.5-2.4-1.5-3.4a6.1 6.1 0 1 1 8.6 0c-1 1-1.5 1.9-1.5 3.4zM10 20.8h4",
  feynman:
    "M14.2 3.8l-3.6 3.6a3.1 3.1 0 0 0 4.4 4.4l3.6-3.6a3.1 3.1 0 0 0-4.4-4.4zM10.7 11.7 8.1 14.3v6.4M4.3 20.7h7.6",
  ajustes: rueda(8, 9.2, 6.9) + circulo(12, 12, 2.8),
  buscar: circulo(10.8, 10.8, 7) + "M15.9 15.9l4.7 4.7",
  sol:
    circulo(12, 12, 4) +
    "M12 3v1.6M12 19.4V21M3 12h1.6M19.4 12H21M5.64 5.64l1.13 1.13M17.23 17.23l1.13 1.13M5.64 18.36l1.13-1.13M17.23 6.77l1.13-1.13",
  luna: "M20.4 13.9A8.7 8.7 0 1 1 10.1 3.6a7 7 0 0 0 10.3 10.3z",
  sistema: caja(3, 4, 18, 12.4, 2.4) + "M12 16.4v4M8.4 20.4h7.2",
  carpeta:
    "M3 7.4A2.4 2.4 0 0 1 5.4 5h3.5l2.4 2.6h7.3A2.4 2.4 0 0 1 21 10v6.6a2.4 2.4 0 0 1-2.4 2.4H5.4A2.4 2.4 0 0 1 3 16.6z",
  raya: "M5 12h14",
  cuadro: caja(5, 5, 14, 14, 2.6),
  cruz: "m6 6 12 12M18 6 6 18",
  mas: "M12 4.8v14.4M4.8 12h14.4",
  lapiz: "m3.8 20.2 1-4.5L16.2 4.3a2.2 2.2 0 0 1 3.1 0l.4.4a2.2 2.2 0 0 1 0 3.1L8.3 19.2zM13.8 6.7l3.5 3.5",
  papelera:
    "M4 6.6h16M9 6.6V5a2 2 0 0 1 2-2h2a2 2 0 0 1 2 2v1.6M6 6.6l.7 12a2.5 2.5 0 0 0 2.5 2.4h5.6a2.5 2.5 0 0 0 2.5-2.4l.7-12M10 11v5.6M14 11v5.6",
  agarre: punto(9, 6) + punto(15, 6) + punto(9, 12) + punto(15, 12) + punto(9, 18) + punto(15, 18),
  arriba: "m6 15 6-6 6 6",
  mandar: "M12 19.6V4.8M5.4 11.4 12 4.8l6.6 6.6",
  abajo: "m6 9 6 6 6-6",
  izquierda: "m15 6-6 6 6 6",
  derecha: "m9 6 6 6-6 6",
  comprobado: "m4.8 12.8 4.7 4.7L19.2 7.2",
  persona: circulo(12, 7.6, 4.2) + "M4 20.6c.7-4 3.8-6 8-6s7.3 2 8 6",
  reloj: circulo(12, 12, 9) + "M12 6.8V12l3.4 2",
  cronometro: circulo(12, 13.4, 7.6) + "M12 13.4V9.2M9.6 3h4.8M12 3v2.8M18.3 5.9l1.3 1.3",
  candado: caja(4.8, 10.4, 14.4, 10.4, 2.6) + "M8 10.4V7.2a4 4 0 0 1 8 0v3.2M12 14.4v2.4",
  aviso:
    "M10.2 4.3 2.9 17a2.1 2.1 0 0 0 1.8 3.2h14.6a2.1 2.1 0 0 0 1.8-3.2L13.8 4.3a2.1 2.1 0 0 0-3.6 0zM12 9.2v4.4" +
    punto(12, 16.6),
  microfono: caja(8.8, 3, 6.4, 11.4, 3.2) + "M5.2 11.4a6.8 6.8 0 0 0 13.6 0M12 18.2V21",
  reproducir: "M6.8 5v14a1.2 1.2 0 0 0 1.8 1l11.6-7a1.2 1.2 0 0 0 0-2L8.6 4a1.2 1.2 0 0 0-1.8 1z",
  pausa: caja(5.6, 4.4, 4.4, 15.2, 1.4) + caja(14, 4.4, 4.4, 15.2, 1.4),
  anterior: "M5 5v14M19.4 6v12a1.2 1.2 0 0 1-1.9 1l-8.1-6a1.2 1.2 0 0 1 0-2l8.1-6a1.2 1.2 0 0 1 1.9 1z",
  siguiente: "M19 5v14M4.6 6v12a1.2 1.2 0 0 0 1.9 1l8.1-6a1.2 1.2 0 0 0 0-2L6.5 5a1.2 1.2 0 0 0-1.9 1z",
  musica: circulo(6.2, 17.8, 2.8) + circulo(17.4, 15.8, 2.8) + "M9 17.8V6.2l11.2-2.4v12M9 10.2l11.2-2.4",
  nube: "M7.2 19a4.4 4.4 0 0 1-.7-8.7 6 6 0 0 1 11.5-.9A4.9 4.9 0 0 1 17 19z",
  ayuda: circulo(12, 12, 9) + "M9.4 9.5a2.7 2.7 0 1 1 4 2.5c-.9.5-1.4 1-1.4 2" + punto(12, 16.9),
  temario: punto(4.2, 6) + punto(4.2, 12) + punto(4.2, 18) + "M8.8 6h12M8.8 12h12M8.8 18h12",
  dados:
    caja(3.5, 3.5, 17, 17, 3.8) +
    punto(8.2, 8.2) +
    punto(15.8, 8.2) +
    punto(12, 12) +
    punto(8.2, 15.8) +
    punto(15.8, 15.8),
  meta: circulo(12, 12, 9) + circulo(12, 12, 4),
  verbos: caja(3, 4.4, 18, 15.2, 2.6) + "M3 9.5h18M3 14.5h18M9.4 4.4v15.2",
  prueba:
    "M8.8 4.8H7.4A2.4 2.4 0 0 0 5 7.2v11.4A2.4 2.4 0 0 0 7.4 21h9.2a2.4 2.4 0 0 0 2.4-2.4V7.2a2.4 2.4 0 0 0-2.4-2.4h-1.4" +
    caja(8.8, 3, 6.4, 3.8, 1.4) +
    "M8.8 14l2.2 2.2 4.2-4.8",
  hoja: "M13.4 3h-6A2.4 2.4 0 0 0 5 5.4v13.2A2.4 2.4 0 0 0 7.4 21h9.2a2.4 2.4 0 0 0 2.4-2.4v-10zv4a1.6 1.6 0 0 0 1.6 1.6h4",
  bandeja:
    "M3 13.4l2.8-7A2.4 2.4 0 0 1 8 5h8a2.4 2.4 0 0 1 2.2 1.4l2.8 7v3.4a2.4 2.4 0 0 1-2.4 2.4H5.4A2.4 2.4 0 0 1 3 16.8zh4.8l1.6 2.8h5.2l1.6-2.8H21",
} as const satisfies Record<string, string>;

export type NombreDeIcono = keyof typeof CONJUNTO_DE_ICONOS;
