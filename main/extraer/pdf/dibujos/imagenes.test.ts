import { expect, test } from "vitest";
import type { Sitio } from "./trazados.ts";
import { formulasDibujadas, imagenesEntreLetras, paginasDeImagen } from "./imagenes.ts";

const sitio = (x: number, y: number, ancho: number, alto: number): Sitio => ({ x, y, ancho, alto });

test("una fórmula que es una imagen se echa en falta detrás de su palabra, y un icono que se repite no", () => {
  const trozos = [{ str: "la varianza", width: 60, transform: [10, 0, 0, 10, 50, 700] }];
  const formula = sitio(115, 697, 30, 14);
  expect(imagenesEntreLetras([formula, sitio(300, 697, 30, 14), sitio(115, 500, 30, 14)], trozos)).toEqual([formula]);
  const orden = { str: "aov", width: 15, transform: [9, 0, 0, 9, 117, 700] };
  expect(imagenesEntreLetras([formula], [...trozos, orden])).toEqual([]);
  const renglon = (str: string, y: number) => ({ str, width: 90, transform: [10, 0, 0, 10, 50, y] });
  const aparte = sitio(50, 660, 90, 30);
  expect(imagenesEntreLetras([aparte], [renglon("el brillo es", 700), renglon("donde R es", 645)])).toEqual([aparte]);
  expect(imagenesEntreLetras([aparte], [renglon("Se ve aquí.", 700), renglon("Donde R es", 645)])).toEqual([]);
  const conTitulo = [renglon("Ecuación 8.5. El brillo", 700), renglon("Donde R es", 645)];
  expect(imagenesEntreLetras([aparte], conTitulo)).toEqual([aparte]);
  const deAncho = (ancho: number) => sitio(115, 697, ancho, 14);
  expect(formulasDibujadas([[deAncho(20), deAncho(30)], [], [deAncho(45)]])).toEqual([2, 0, 1]);
  expect(formulasDibujadas([[deAncho(13), deAncho(14), deAncho(15)]])).toEqual([0]);
  expect(formulasDibujadas([[deAncho(20), deAncho(20)], [deAncho(20)]])).toEqual([0, 0]);
});

test("se sabe qué páginas son poco más que una imagen, sin contar la portada ni el fondo de todas", () => {
  const pagina = (plano: string, ...imagenes: Sitio[]) => ({
    plano,
    dibujado: { trazos: 90, imagenes, rayas: [], papel: 500_000 },
  });
  const fondo = sitio(0, 0, 600, 700);
  const esquema = sitio(100, 100, 400, 400);
  const paginas = [
    pagina("Biología", esquema, fondo),
    pagina("El ciclo del agua", sitio(90, 90, 400, 400), fondo),
    pagina("Preguntas", fondo),
    pagina("texto ".repeat(100), sitio(80, 80, 400, 400)),
  ];
  expect(paginasDeImagen(paginas)).toEqual([2]);
});
