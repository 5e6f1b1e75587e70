import { expect, test } from "vitest";
import { imagenesConAlgo, imagenesSinLeer } from "./imagenesSinLeer.ts";
import type { Sitio } from "./trazados.ts";

const sitio = (x: number, y: number, ancho: number, alto: number): Sitio => ({ x, y, ancho, alto });
const PAPEL = 500_000;
const captura = sitio(100, 300, 300, 200);

test("de las imágenes de una página sólo cuentan las que pueden decir algo, y un dibujo hecho de trozos es una", () => {
  const encima = { str: "Título", width: 50, transform: [10, 0, 0, 10, 150, 400] };
  const suelta = { ...encima, str: "(12)" };
  const casos: readonly (readonly [imagenes: Sitio[], cuentan: Sitio[], escrito?: typeof encima])[] = [
    [[captura], [captura]],
    [[captura], [], encima],
    [[captura], [captura], suelta],
    [[sitio(50, 700, 30, 30), sitio(50, 600, 400, 6), sitio(0, 0, 600, 820)], []],
    [[sitio(100, 300, 300, 40), sitio(100, 340.5, 300, 40), sitio(100, 381, 300, 119)], [captura]],
  ];
  const nada = { imagenes: [], torcidos: [], rayas: [], letras: [], papel: PAPEL, escaneada: false };
  for (const [imagenes, cuentan, escrito = suelta] of casos) {
    expect(imagenesConAlgo({ ...nada, imagenes }, [escrito])).toEqual(cuentan);
  }
  expect(imagenesConAlgo({ ...nada, imagenes: [captura], escaneada: true }, [])).toEqual([]);
  // Las curvas de una gráfica, que se tocan, son un dibujo; una sola, o unas letras dibujadas lejos unas de otras, no.
  const curvas = [0, 1, 2, 3].map((i) => sitio(100 + 60 * i, 300, 120, 200));
  expect(imagenesConAlgo({ ...nada, torcidos: curvas }, [suelta])).toEqual([captura]);
  expect(imagenesConAlgo({ ...nada, torcidos: curvas }, [encima])).toEqual([]);
  expect(imagenesConAlgo({ ...nada, torcidos: curvas }, Array(70).fill({ ...encima, str: "â" }))).toEqual([]);
  expect(imagenesConAlgo({ ...nada, torcidos: [captura] }, [])).toEqual([]);
  expect(imagenesConAlgo({ ...nada, torcidos: curvas.map((una, i) => ({ ...una, x: 150 * i })) }, [])).toEqual([]);
});

test("ni la portada, ni un logotipo, ni una página sin texto dejan señal de sus imágenes", () => {
  const pagina = (letras: number, ...conAlgo: Sitio[]) => ({
    plano: "x".repeat(letras),
    lineas: [{ y: 600 }],
    dibujado: { imagenes: conAlgo, papel: PAPEL },
    conAlgo,
  });
  const logotipo = sitio(400, 700, 130, 60);
  const esquema = sitio(100, 100, 400, 400);
  const deVarias = [pagina(900, logotipo, captura), pagina(900, logotipo, captura), pagina(900, logotipo, captura)];
  expect(imagenesSinLeer(deVarias)).toEqual([[captura], [captura], [captura]]);
  expect(imagenesSinLeer([pagina(900, logotipo, captura)])).toEqual([[captura]]);
  const conPortada = [pagina(100, captura), pagina(100, esquema), pagina(10, captura), pagina(100, captura)];
  expect(imagenesSinLeer(conPortada)).toEqual([[], [esquema], [], [captura]]);
});
