import { OPS } from "unpdf/pdfjs";
import { expect, test } from "vitest";
import { type Casilla, ponerCasillas, separarCasillas, verCasilla } from "./casillas.ts";

type Sitio = readonly [x: number, y: number, lado: number];
type Punto = readonly [x: number, y: number];
type Dibujada = readonly [x: number, y: number, lado: number, marcada?: boolean];

const cuadrado = (casillas: Casilla[], como: number, [x, y, lado]: Sitio, enBlanco = false) =>
  verCasilla(
    casillas,
    [como, [[0, x, y, 1, x + lado, y, 1, x + lado, y + lado, 1, x, y + lado, 4]], [x, y, x + lado, y + lado]],
    [1, 0, 0, 1, 0, 0],
    enBlanco,
  );

/** El relleno de cada casilla, su borde y, en las marcadas, un visto. */
function pintar(dibujadas: readonly Dibujada[]) {
  const casillas: Casilla[] = [];
  for (const [x, y, lado, marcada] of dibujadas) {
    cuadrado(casillas, OPS.fill, [x, y, lado]);
    cuadrado(casillas, OPS.stroke, [x + 0.3, y + 0.3, lado - 0.6]);
    const [desde, hasta] = [lado / 4, 0.8 * lado];
    const visto = [0, x + desde, y + desde, 1, x + hasta, y + hasta];
    const caja = [x + desde, y + desde, x + hasta, y + hasta];
    if (marcada) verCasilla(casillas, [OPS.stroke, [visto], caja], [1, 0, 0, 1, 0, 0]);
  }
  return casillas;
}

const texto = (str: string, x: number, y: number) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] });

test("de un test de una página web se sabe qué está elegido, que sólo lo dice su dibujo", () => {
  const trozos = [texto("Lyon", 20, 30), texto("París", 20, 15), texto("Mapa", 200, 30)];
  const leer = (...dibujadas: readonly Dibujada[]) =>
    ponerCasillas(trozos, pintar(dibujadas))
      .map(({ str }) => str)
      .join(" ");
  expect(leer([8, 29, 9], [8, 14, 9, true], [188, 60, 9])).toBe("☐ Lyon ☒ París Mapa");
  // Todas iguales son los puntos de una lista o la leyenda de una gráfica, y una sola, la pieza de un dibujo.
  for (const marcada of [false, true]) {
    expect(leer([8, 29, 9, marcada], [8, 14, 9, marcada])).toBe("Lyon París Mapa");
  }
  expect(leer([188, 29, 9, true], [8, 60, 9])).toBe("Lyon París Mapa");
  // Ni lo son los pocos cuadrados de un mapa que caen delante de un rótulo.
  const deUnMapa = Array.from({ length: 20 }, (_, i): Dibujada => [300 + 13 * i, 200 + 17 * i, 9]);
  expect(leer([8, 29, 9], [8, 14, 9, true], ...deUnMapa)).toBe("Lyon París Mapa");
});

test("las opciones de un test por hacer, todas vacías, no se juntan en un párrafo", () => {
  const trozos = [texto("Lyon", 20, 30), texto("París", 20, 15)];
  const leer = (...alturas: readonly number[]) => {
    const redondas: Casilla[] = [];
    for (const y of alturas) {
      const [x, medio, fin] = [8, 12.5, 17];
      const arcos = [2, x, y + 9, fin, y + 9, fin, y, 2, fin, y, x, y, x, y + 4.5];
      verCasilla(redondas, [OPS.stroke, [[0, medio, y, ...arcos, 4]], [x, y, fin, y + 9]], [1, 0, 0, 1, 0, 0]);
    }
    return ponerCasillas(trozos, redondas)
      .map(({ str }) => str)
      .join(" ");
  };
  expect(leer(29, 14)).toBe("☐ Lyon ☐ París");
  expect(leer(29, 14, 90)).toBe("Lyon París");
});

test("la casilla de un formulario con su aspa está marcada, aunque no haya otra vacía, y el punto de una gráfica no lo es", () => {
  const trozos = [texto("Lyon", 20, 30), texto("París", 20, 15)];
  const leer = (...sitios: readonly Sitio[]) => {
    const casillas: Casilla[] = [];
    for (const [x, y, lado] of sitios) {
      cuadrado(casillas, OPS.stroke, [x, y, lado]);
      const [desde, hasta] = [0, 1].map((donde) => [x + donde * lado, y + donde * lado] as const) as [Punto, Punto];
      const aspa = [0, ...desde, 1, ...hasta, 0, desde[0], hasta[1], 1, hasta[0], desde[1]];
      verCasilla(casillas, [OPS.stroke, [aspa], [...desde, ...hasta]], [1, 0, 0, 1, 0, 0]);
    }
    return ponerCasillas(trozos, casillas)
      .map(({ str }) => str)
      .join(" ");
  };
  expect(leer([8, 29, 9], [8, 14, 9])).toBe("☒ Lyon ☒ París");
  expect(leer([8, 29, 9], [100, 60, 9])).toBe("Lyon París");
});

const lados = (x: number, y: number, alto = 9) => [
  { x, fin: x + 9, abajo: y, arriba: y },
  { x, fin: x, abajo: y, arriba: y + alto },
  { x: x + 9, fin: x + 9, abajo: y, arriba: y + alto },
  { x, fin: x + 9, abajo: y + alto, arriba: y + alto },
];

test("las casillas de un examen llevan su fondo y luego sus lados, y en las soluciones la buena está rellena", () => {
  const trozos = [texto("Lyon", 20, 30), texto("París", 70, 30)];
  const leer = (...enBlanco: readonly boolean[]) => {
    const enteras: Casilla[] = [];
    const sitios = [8, 58, 200, 209.5].map((x, i) => [x, i < 2 ? 29 : 100] as const);
    for (const [i, [x, y]] of sitios.entries()) {
      cuadrado(enteras, OPS.fill, [x + 0.2, y + 0.2, 8.6], enBlanco[i] ?? true);
    }
    // Las que se tocan, arriba, dicen qué hoja es.
    const [casillas] = separarCasillas(
      sitios.flatMap(([x, y]) => lados(x, y)),
      enteras,
      [],
    );
    return ponerCasillas(trozos, [...enteras, ...casillas])
      .map(({ str }) => str)
      .join(" ");
  };
  expect(leer(true, true)).toBe("☐ Lyon ☐ París");
  expect(leer(true, false)).toBe("☐ Lyon ☒ París");
  expect(leer(false, false)).toBe("Lyon París");
});

test("las casillas de un impreso, pintadas lado a lado, no son rayas de su tabla; las que se tocan son para una letra cada una", () => {
  const deLaTabla = { x: 0, fin: 300, abajo: 50, arriba: 50 };
  const trozos = [texto("Lyon", 20, 30), texto("París", 20, 15)];
  const leer = (otra: readonly [x: number, y: number, alto?: number], ...letras: { transform: number[] }[]) => {
    const [casillas, rayas] = separarCasillas([deLaTabla, ...lados(8, 29), ...lados(...otra)], [], letras);
    const leidos = ponerCasillas(trozos, casillas).map(({ str }) => str);
    return [leidos.join(" "), rayas.length];
  };
  expect(leer([8, 14])).toEqual(["☐ Lyon ☐ París", 1]);
  // La que deja el alto de las letras de su renglón, más alta que ancha, también lo es; la celda de una tabla, no.
  expect(leer([8, 12.5, 12.4])).toEqual(["☐ Lyon ☐ París", 1]);
  expect(leer([8, 12, 15])).toEqual(["Lyon París", 9]);
  expect(leer([8, 20])).toEqual(["Lyon París", 9]);
  expect(leer([8, 14], texto("γ", 10, 16))).toEqual(["Lyon París", 9]);
});
