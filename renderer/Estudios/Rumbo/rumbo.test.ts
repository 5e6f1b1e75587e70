import { contestar } from "../../../pruebas/puenteDePrueba.ts";
import { beforeEach, expect, test } from "vitest";
import {
  type ConsultaDeOrientacion,
  type Orientacion,
  rumbo,
  type RumboNuevo,
} from "../../../bridge/contrato/rumbo.ts";
import { AlmacenDeBorradores } from "../../almacenes/index.ts";
import {
  abrirCharla,
  AlmacenDeLaCharla,
  type Charla,
  cerrarCharla,
  preguntar,
  quedarseCon,
  sePuedePreguntar,
} from "./charla.ts";
import { decirCuando, decirDeDondeSale, decirEstado, decirPorDondeVa } from "./frasesDelRumbo.ts";

const OPCION = { meta: "Enfermería", destino: "grado", porque: "Encaja.", ojo: "", pasos: [], meses: 51, cuanto: "" };
const NADA: Orientacion = {
  entiendo: "Quieres cuidar.",
  preguntar: "",
  opciones: [],
  ademas: [],
  descartadas: 0,
  costeCentimos: 1,
  degradado: false,
};

const charla = () => AlmacenDeBorradores.getState().borradores["rumbo:charla"] as Charla | undefined;
const escribir = (cambios: Partial<Charla>) =>
  AlmacenDeBorradores.getState().poner("rumbo:charla", { ...charla()!, ...cambios });

let preguntas: ConsultaDeOrientacion[] = [];
const responder = (respuesta: Partial<Orientacion>, antes: () => void = () => {}) =>
  contestar(rumbo.orientar, (consulta) => {
    preguntas.push(consulta);
    antes();
    return { ...NADA, ...respuesta };
  });
beforeEach(() => {
  preguntas = [];
  cerrarCharla();
  abrirCharla();
});

test("a una pregunta por la edad se contesta con un número, y el recorrido sale de lo que se sabía entonces", async () => {
  escribir({ cuenta: "no" });
  expect(sePuedePreguntar(charla()!)).toBe(false);
  escribir({ cuenta: "Cuidar a gente", terminadas: ["gm", "eso"] });
  responder({ preguntar: "¿Qué edad tienes?" });
  await preguntar();
  expect(charla()).toMatchObject({ cuenta: "", anos: "" });

  escribir({ cuenta: "Tengo 42 años" });
  expect(sePuedePreguntar(charla()!)).toBe(true);
  responder({ opciones: [OPCION] });
  await preguntar();
  expect(preguntas).toMatchObject([
    { cuenta: "Cuidar a gente", ya_tiene: ["gm", "eso"], edad: null, antes: "" },
    { edad: 42, antes: "\nElla: Cuidar a gente\nTú: Quieres cuidar. ¿Qué edad tienes?" },
  ]);

  const creados: RumboNuevo[] = [];
  contestar(rumbo.crear, (nuevo) => creados.push(nuevo));
  escribir({ anos: "17", terminadas: [] });
  expect(await quedarseCon(OPCION, 0)).toBe(true);
  expect(creados).toEqual([
    { destino: "grado", meta: "Enfermería", ya_tiene: ["gm", "eso"], edad: 42, resumen: "Encaja." },
  ]);
  expect(charla()).toBeUndefined();
});

test("un número que no contesta a nada no es la edad", async () => {
  responder({});
  for (const cambios of [{ cuenta: "112" }, { cuenta: "Tengo 30" }, { cuenta: "12", contestado: null }]) {
    escribir(cambios);
    await preguntar();
    expect(charla()!.anos).toBe("");
  }
});

test("lo que falla se dice y deja lo escrito; lo que llega a una charla cerrada no sale en la siguiente", async () => {
  contestar(rumbo.orientar, () => Promise.reject(new Error("No hay saldo.")));
  escribir({ cuenta: "Cuidar a gente" });
  await preguntar();
  expect(AlmacenDeLaCharla.getState()).toEqual({ ocupada: null, fallo: "No hay saldo." });
  expect(charla()!.cuenta).toBe("Cuidar a gente");

  responder({ opciones: [OPCION] }, () => {
    cerrarCharla();
    abrirCharla();
  });
  await preguntar();
  expect(charla()).toMatchObject({ cuenta: "", contestado: null });
  expect(AlmacenDeLaCharla.getState()).toEqual({ ocupada: null, fallo: null });
});

test("se dice por dónde va el recorrido", () => {
  const paradas = (...estados: string[]) => estados.map((estado) => ({ nombre: "EBAU", estado })) as never;
  const casos = [
    [paradas("hecho", "en curso", "pendiente"), "un año", "Ahora: EBAU · queda un año"],
    [paradas("en curso"), "unos 3 meses", "Ahora: EBAU · quedan unos 3 meses"],
    [paradas("hecho", "pendiente"), "un año", "Queda un año"],
    [paradas("pendiente"), "unos 2,5 años", "Quedan unos 2,5 años"],
    [paradas("hecho", "descartado"), "", "No queda ninguna parada por hacer."],
    [paradas("descartado"), "", "No queda ninguna parada activa: están todas descartadas."],
  ] as const;
  for (const [hitos, cuantoQueda, frase] of casos) expect(decirPorDondeVa({ hitos, cuantoQueda })).toBe(frase);

  const hecha = { estado: "hecho", hecho_en: "2026-06-05", meses: 1 } as const;
  expect([decirEstado(hecha), decirCuando(hecha)]).toEqual(["Hecha el 5 de junio de 2026", "✓ 5 de junio de 2026"]);
  const sinDia = { ...hecha, hecho_en: null };
  expect([decirEstado(sinDia), decirCuando(sinDia)]).toEqual(["Hecha", "✓ 1 mes"]);
  expect(decirEstado({ ...sinDia, estado: "pendiente", meses: 9 })).toBe("Pendiente, 9 meses");
  expect(["https://www.boe.es/eli/es", "el BOE", null].map(decirDeDondeSale)).toEqual([
    "La regla sale de boe.es.",
    "La regla sale de el BOE.",
    "Esta parada la escribiste tú, así que no hay ninguna norma detrás.",
  ]);
});
