import { expect, test } from "vitest";
import { duracionEnPalabras } from "../../../comun/tiempo/duraciones.ts";
import { caminoHastaEtapa, sumarMeses } from "./caminos.ts";
import { MAPA_DE_ETAPAS } from "./mapaDeEtapas.ts";

const decir = (destino: string, terminadas: string, edad?: number): string => {
  const camino = caminoHastaEtapa(destino, terminadas.split(" ").filter(Boolean), edad);
  return camino ? `${camino.map(({ clave }) => clave).join(" ")} = ${sumarMeses(camino)}` : "no se llega";
};

test("el camino es el que daría una buena orientadora", () => {
  const casos: readonly (readonly [destino: string, terminadas: string, edad: number | undefined, camino: string])[] = [
    ["grado", "", undefined, "eso bachillerato ebau grado = 123"],
    ["grado", "", 17, "prueba-gm gm gs grado = 105"],
    ["grado", "", 19, "prueba-gs gs grado = 81"],
    ["grado", "", 30, "acceso-25 grado = 57"],
    ["gs", "", undefined, "eso bachillerato gs = 96"],
    ["oposicion-c1", "", undefined, "eso bachillerato oposicion-c1 = 90"],
    ["oposicion-secundaria", "bachillerato", undefined, "ebau grado master oposicion-secundaria = 81"],
    ["acceso-25", "", 24, "no se llega"],
    ["acceso-25", "", 25, "acceso-25 = 9"],
    ["eso-adultos", "", undefined, "no se llega"],
    ["astronauta", "grado", 30, "no se llega"],
    ["grado", "grado", undefined, " = 0"],
    // Lo terminado sigue terminado aunque no se sepa la edad que pedía.
    ["grado", "acceso-25", undefined, "grado = 48"],
    // Quien sólo marca su último título no vuelve a los de antes.
    ["oposicion-c1", "gs", undefined, "oposicion-c1 = 18"],
    ["ebau", "gs", undefined, "ebau = 3"],
    ["bachillerato", "gs", undefined, "bachillerato = 24"],
    ["oposicion-c2", "doctorado", undefined, "oposicion-c2 = 12"],
    ["oposicion-a1", "master", undefined, "oposicion-a1 = 30"],
    ["grado-medicina", "grado", 30, "grado-medicina = 72"],
    ["gs", "grado", 40, "gs = 24"],
    ["oposicion-a2", "grado-medicina", undefined, "oposicion-a2 = 18"],
    // Ser veterinaria, con máster o sin él, no es tener Magisterio.
    ["oposicion-maestro", "grado-largo master", undefined, "grado oposicion-maestro = 66"],
    ["oposicion-maestro", "master", undefined, "oposicion-maestro = 18"],
    // Con cuarenta años no todos han trabajado de lo que quieren estudiar.
    ["grado", "", 42, "acceso-25 grado = 57"],
    ["grado", "acceso-40", 42, "grado = 48"],
    ["acceso-40", "", 42, "acceso-40 = 4"],
    // El título de la ESO es uno, y de mayor no se saca en el instituto.
    ["eso", "eso-adultos", undefined, " = 0"],
    ["eso-adultos", "eso", 30, " = 0"],
    ["eso", "", 30, "eso-adultos = 12"],
    ["eso", "", 15, "eso = 48"],
  ];
  expect(casos.map(([destino, terminadas, edad]) => decir(destino, terminadas, edad))).toEqual(
    casos.map(([, , , camino]) => camino),
  );
});

test("de cualquier sitio a cualquier otro, nadie con un título hace nada de antes de él", () => {
  const LO_DE_ANTES: Readonly<Record<string, RegExp>> = {
    bachillerato: /eso|acceso|prueba/,
    gs: /eso|acceso|prueba|ebau/,
    "grado|master|doctorado": /eso|acceso|prueba|ebau|bachillerato|gm/,
  };
  const sobran: string[] = [];
  for (const [titulos, deAntes] of Object.entries(LO_DE_ANTES)) {
    const tienen = MAPA_DE_ETAPAS.filter(({ clave }) => new RegExp(`^(${titulos})`).test(clave));
    expect(tienen).not.toEqual([]);
    for (const { clave: titulo } of tienen) {
      for (const { clave: destino } of MAPA_DE_ETAPAS) {
        for (const edad of [undefined, 17, 19, 30, 42, 50]) {
          const pasos = caminoHastaEtapa(destino, [titulo], edad)?.slice(0, -1) ?? [];
          if (pasos.some(({ clave }) => deAntes.test(clave))) {
            sobran.push(`${titulo} → ${decir(destino, titulo, edad)}`);
          }
        }
      }
    }
  }
  expect(sobran).toEqual([]);
});

test("se llega a todo lo que no pide una edad que no se tiene", () => {
  const sinCamino = (edad?: number) =>
    MAPA_DE_ETAPAS.flatMap(({ clave }) => (caminoHastaEtapa(clave, [], edad) ? [] : clave)).join(" ");
  expect(sinCamino()).toBe("eso-adultos prueba-gm prueba-gs acceso-25 acceso-40 acceso-45");
  expect(sinCamino(45)).toBe("");
});

test("los meses se dicen como se hablan", () => {
  const casos = {
    1: "un mes",
    9: "unos 9 meses",
    12: "un año",
    13: "unos 1,5 años",
    24: "unos 2 años",
    123: "unos 10,5 años",
  };
  for (const [meses, dicho] of Object.entries(casos)) expect(duracionEnPalabras(Number(meses))).toBe(dicho);
});
