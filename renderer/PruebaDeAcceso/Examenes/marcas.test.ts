import "../../../pruebas/puenteDePrueba.ts";
import { expect, test } from "vitest";
import type { PreguntaReal, VistaDeExamenes } from "../../../bridge/contrato/materias.ts";
import { alternarPieza, ponerPieza } from "../../../comun/materias/eleccion.ts";
import { contarPalabras } from "../../../comun/texto/textos.ts";
import { comprobarPalabras } from "../../piezas/prueba/palabras.ts";
import { esperanzaDeAdivinar } from "../../piezas/prueba/adivinar.ts";
import { partirTextoDelExamen } from "../../piezas/prueba/textoDelExamen.ts";
import { type Examen, type Marcas, notasDeLasPartes, resumenDeLaEleccion } from "./marcas.ts";
import { partesDelExamen } from "./partesDelExamen.ts";

const EXAMEN = { anio: 2026, tribunal: "ORD", ejercicios: [] } as unknown as Examen;
const SIN_MARCAS: Marcas = { examen: null, elegidas: ["1", "2"], propios: {}, tests: {}, faltas: {} };

const pregunta = (id: string, ejercicio: number, deOpciones: boolean) =>
  ({
    id,
    ejercicio,
    opcion: null,
    anio: 2026,
    tribunal: "ORD",
    puntos: 1,
    opciones: deOpciones ? [] : null,
  }) as unknown as PreguntaReal;

const INGLES = {
  estructura: [
    { numero: 1, puntos: 8, eleccion: null, nombre: "Cerradas" },
    { numero: 2, puntos: 2, eleccion: null, nombre: "Abiertas" },
  ],
  partes: [
    {
      nombre: "Cerradas",
      ejercicios: [1],
      elige: 1,
      correccion: { porError: 0.33, suelo: 0, porFalta: null, citas: [] },
    },
    {
      nombre: "Abiertas",
      ejercicios: [2],
      elige: 1,
      correccion: {
        porError: null,
        suelo: null,
        porFalta: { puntos: 0.05, distintas: true, topes: { "2026-ORD": 2 } },
        citas: [],
      },
    },
  ],
  preguntas: [
    ...Array.from({ length: 8 }, (_, i) => pregunta(`c${i}`, 1, true)),
    pregunta("a", 2, false),
    pregunta("b", 2, false),
  ],
} as unknown as VistaDeExamenes;

const notas = (marcas: Partial<Marcas>) =>
  notasDeLasPartes(INGLES, EXAMEN, { ...SIN_MARCAS, ...marcas }).map(({ linea }) => linea);

test("cada parte se puntúa con su regla oficial", () => {
  const con = (aciertos: number, errores: number, enBlanco: number) =>
    Object.fromEntries(
      [...Array(aciertos).fill("acierto"), ...Array(errores).fill("error"), ...Array(enBlanco).fill("blanco")].map(
        (resultado, i) => [`c${i}`, resultado],
      ),
    ) as Marcas["tests"];
  expect(notas({})).toEqual(["8 preguntas, 8 p.", "2 preguntas, 2 p."]);
  expect(notas({ tests: con(5, 2, 1) })[0]).toBe(
    "5 aciertos (+5); 2 errores (−0,66); 1 en blanco. Con la regla oficial, 4,34 p de 8.",
  );
  expect(notas({ tests: con(1, 6, 0) })[0]).toBe(
    "1 acierto (+1); 6 errores (−1,98); 0 en blanco. Con la regla oficial, 0 p de 8 (la cuenta da −0,98, pero la parte no baja de 0). Te queda 1 por hacer.",
  );
  const faltas = (cuantas: string) => ({ propios: { a: 0.1 }, faltas: { "2026-ORD|Abiertas": cuantas } });
  expect(notas(faltas("7"))[1]).toMatch(
    /7 faltas distintas \(−0,35\)\. Con la regla oficial, −0,25 p de 2\..*salir negativa\.$/,
  );
  expect(notas(faltas("100"))[1]).toContain("(−2)");
  expect(notas(faltas("2,5"))[1]).toContain("0 faltas distintas (−0)");
});

test("en una parte con para elegir no entra una de más, y lo pedido desde fuera entra siempre", () => {
  const estructura = [1, 2, 3].map((numero) => ({ numero, puntos: 3, eleccion: null, nombre: `Problema ${numero}` }));
  const partes = [{ nombre: "Problemas", ejercicios: [1, 2, 3], elige: 2 }];
  expect(alternarPieza(estructura, partes, ["1", "2"], "3")).toEqual(["1", "2"]);
  expect(alternarPieza(estructura, partes, ["1", "2"], "1")).toEqual(["2"]);
  expect(ponerPieza(estructura, partes, ["1", "2"], "3")).toEqual(["2", "3"]);
  const datos = { estructura, partes, preguntas: [] } as unknown as VistaDeExamenes;
  const [parte] = partesDelExamen(datos, EXAMEN, ["1", "2"], "Problemas");
  expect(parte).toMatchObject({
    titulo: "Problemas · Se eligen 2 de 3 · 6 p",
    estado: "Ya haces 2: quita una para cambiarla.",
  });
  expect(resumenDeLaEleccion(datos, EXAMEN, { ...SIN_MARCAS, elegidas: ["2"] })).toBe(
    "Te falta elegir: problemas, llevas 1 de 2.",
  );
});

test("lo que ayuda a contestar: cuántas palabras van, qué se gana adivinando y qué no es del examen", () => {
  expect(contarPalabras("Hola, mundo — 2024")).toBe(3);
  const rango = { minimo: 50, maximo: 80 };
  expect(comprobarPalabras(1, rango).frase).toBe(
    "1 palabra: te faltan 49 para las 50 que pide el examen (de 50 a 80).",
  );
  expect(comprobarPalabras(81, rango).estado).toBe("larga");
  expect(esperanzaDeAdivinar(0.5, 0.16).cuentas[0]?.formula).toBe("1/4 × 0,5 − 3/4 × 0,16 = 0,005");
  const anadidos = (texto: string) =>
    partirTextoDelExamen(texto)
      .filter(({ anadido }) => anadido)
      .map((trozo) => trozo.texto.trim());
  expect(anadidos("Calcula [en euros] P(X ∈ [2, 5]) […] de [[esto]].\n(Se ha añadido la tabla.)")).toEqual([
    "[en euros]",
    "(Se ha añadido la tabla.)",
  ]);
});
