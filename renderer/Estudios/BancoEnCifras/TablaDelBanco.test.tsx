import "../../../pruebas/puenteDePrueba.ts";
import { renderToStaticMarkup } from "react-dom/server";
import { expect, test } from "vitest";
import type { EstadoDelBanco } from "../../../bridge/contrato/estudios.ts";
import { TablaDelBanco } from "./TablaDelBanco.tsx";

const VACIO: EstadoDelBanco = {
  enElBanco: 0,
  pendientesDeComprobar: 0,
  enCuarentena: 0,
  apartadas: 0,
  reportadas: 0,
  usadas: 0,
  sinUsar: 0,
  porAsignatura: [],
  porTema: [],
  porNivel: [],
  porOrigen: [],
  minimo: 4,
  conBase: 0,
  sinBase: 0,
  masFalladas: [],
};
const leer = (cambios: Partial<EstadoDelBanco>) =>
  renderToStaticMarkup(<TablaDelBanco estado={{ ...VACIO, ...cambios }} />).replace(/<[^>]+>/g, "");
const fallada = (id: number, aciertos: number) => ({
  id,
  enunciado: `¿${id}?`,
  asignatura: null,
  respuestas: 4,
  aciertos,
  parte: aciertos / 4,
});

test("lo que se dice del banco concuerda con lo que hay", () => {
  const casos: readonly (readonly [Partial<EstadoDelBanco>, dice: RegExp, calla?: RegExp])[] = [
    [{}, /^Este curso todavía no tiene preguntas\.$/],
    [{ enCuarentena: 3 }, /ninguna en el banco.*Ninguna pregunta llega todavía al mínimo/, /Por asignatura/],
    [{ pendientesDeComprobar: 1 }, /Una pregunta tiene una respuesta en inglés sin comprobar/],
    [{ enElBanco: 1, sinBase: 1 }, /Por asignatura.* 1 pregunta tiene respuestas pero no llega a 4\./],
    [{ enElBanco: 3, sinBase: 3 }, / 3 preguntas tienen respuestas pero no llegan a 4\./],
    [
      { enElBanco: 14, conBase: 14, masFalladas: Array.from({ length: 10 }, (_, i) => fallada(i, 1)) },
      /25\u00a0% aciertos.*1 de 4.*14 preguntas tienen base para el porcentaje; aquí salen las 10 con menos aciertos\./,
    ],
    // Las que se aciertan siempre no son las que más se fallan.
    [{ enElBanco: 2, conBase: 2, masFalladas: [fallada(1, 3), fallada(2, 4)] }, /¿1\?.*aquí sale la que tiene/, /¿2\?/],
    [{ enElBanco: 1, conBase: 1, masFalladas: [fallada(1, 4)] }, /no has fallado ninguna\.$/],
  ];
  for (const [cambios, dice, calla = /undefined|NaN/] of casos) {
    expect(leer(cambios)).toMatch(dice);
    expect(leer(cambios)).not.toMatch(calla);
  }
});
