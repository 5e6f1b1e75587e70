import { expect, test } from "vitest";
import type {
  CorreccionDePregunta,
  EstimacionDeDesarrollo,
  PreguntaDeDesarrollo,
} from "../../../bridge/contrato/desarrollo.ts";
import {
  describirEntrega,
  describirExtension,
  describirFaltasAlMontar,
  describirMaterial,
  describirSuma,
  explicarQueNoLlega,
} from "./textosDeDesarrollo.ts";

const estimacion = (datos: Partial<EstimacionDeDesarrollo>) =>
  ({ tema: "El átomo", apuntes: 2, minimo: 400, por_falta: 0.1, ...datos }) as EstimacionDeDesarrollo;
const palabras = (cuantas: number) => Array.from({ length: cuantas }, () => "hola").join(" \n");

test("antes de montarlo se dice de cuánto material sale y qué restan las faltas", () => {
  const material = [
    [300, "Sale de 2 apuntes de «El átomo», 300 caracteres."],
    [1200, "Sale de 2 apuntes de «El átomo», unos 1.200 caracteres."],
    [
      45_000,
      "Sale de 2 apuntes de «El átomo», unos 45 mil caracteres. Se mandan los primeros 40 mil, los de los apuntes más recientes.",
    ],
  ] as const;
  for (const [caracteres, frase] of material) expect(describirMaterial(estimacion({ caracteres }))).toBe(frase);
  expect(explicarQueNoLlega(estimacion({ apuntes: 0 }))).toMatch(/^«El átomo» no tiene apuntes todavía\. Haz apuntes/);
  expect(explicarQueNoLlega(estimacion({ caracteres: 120 }))).toMatch(/tienen 120 caracteres, y hacen falta 400 para/);

  expect(describirFaltasAlMontar(estimacion({ por_falta: 0 }))).toMatch(/^Las faltas de lengua no restan/);
  expect(describirFaltasAlMontar(estimacion({ por_falta: 1, por_falta_del_modelo: true }))).toBe(
    "Cada falta de lengua resta 1 punto, y la nota de una pregunta no baja de cero. Lo dice el formato de la asignatura.",
  );
});

test("al entregar se dice lo que falta por escribir y lo que cuesta, que en blanco no es nada", () => {
  const nube = { nombre: "Claude", esLocal: false };
  const casos = [
    [0, nube, /^No has escrito ninguna.* ya no se puede cambiar lo escrito\.$/],
    [1, nube, /^Llevas 1 de 2\..* Se manda a Claude .*, 90 palabras en total\. Corregirlo cuesta unos 4 céntimos/],
    [2, { nombre: "Ollama", esLocal: true }, /^Están todas escritas\..* de tu ordenador y no cuesta nada\.$/],
  ] as const;
  for (const [escritas, quien, frase] of casos) {
    expect(describirEntrega({ escritas, palabras: 90, centimos: 4 }, 2, quien)).toMatch(frase);
  }
});

test("la extensión se cuenta en palabras y se compara con lo que pide la pregunta", () => {
  const pregunta = { palabras: { minimo: 3, maximo: 5 } } as PreguntaDeDesarrollo;
  const casos = [
    [0, "0 palabras"],
    [1, "1 palabra · te faltan 2 para las 3 que pide"],
    [2, "2 palabras · te falta 1 para las 3 que pide"],
    [5, "5 palabras · dentro de lo que pide"],
    [7, "7 palabras · te pasas en 2 de las 5 que pide"],
  ] as const;
  for (const [cuantas, frase] of casos) expect(describirExtension(palabras(cuantas), pregunta)).toBe(frase);
  expect(describirExtension(palabras(7), { ...pregunta, palabras: null })).toBe("7 palabras");
});

test("la suma de una pregunta se enseña con su resta", () => {
  const correccion = { puntosDeContenido: 3.5, nota: 3.25, sobre: 4, penalizacion: 0.25, faltas: [{}] };
  expect(describirSuma(correccion as unknown as CorreccionDePregunta)).toBe(
    "Contenido 3,5, menos 0,25 por 1 falta: 3,25 de 4.",
  );
  expect(
    describirSuma({ ...correccion, nota: 3.5, penalizacion: 0, faltas: [] } as unknown as CorreccionDePregunta),
  ).toBe("Contenido 3,5, sin nada que restar: 3,5 de 4.");
});
