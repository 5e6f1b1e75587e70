import "../../../../pruebas/puenteDePrueba.ts";
import { renderToStaticMarkup } from "react-dom/server";
import { expect, test } from "vitest";
import type { Asignatura, PrediccionDeNota, SituacionDeAsignatura } from "../../../../bridge/contrato/asignaturas.ts";
import type { Examen } from "../../../../bridge/contrato/examenes.ts";
import type { EstadisticaDeTema } from "../../../../bridge/contrato/progreso.ts";
import type { Tema } from "../../../../bridge/contrato/temas.ts";
import type { PropsDelResumen } from "./propsDelResumen.ts";
import { ResumenDeAsignatura } from "./ResumenDeAsignatura.tsx";

const tema = (id: number, cambios: Partial<Tema> = {}) =>
  ({ id, titulo: `Tema ${id}`, estado: "pendiente", entra_examen: 1, ...cambios }) as Tema;
const examen = (nota: number | null, modo: Examen["modo"] = "examen") =>
  ({ id: 1, titulo: "Parcial", modo, estado: "corregido", nota, creado_en: "2026-05-01 10:00:00" }) as Examen;
const medido = (tema_id: number, dominado: boolean) =>
  [tema_id, { tema_id, dominio_del_tema: { dominado } } as EstadisticaDeTema] as const;

const VACIO: SituacionDeAsignatura = {
  cursoCerrado: false,
  prediccion: null,
  examenesParaLaNota: 0,
  horas: null,
  tarjetas: null,
  proximos: [],
  masProximos: 0,
  temario: [],
  flojos: [],
  temasSinBase: 0,
  ultimoMaterial: null,
};
const PREDICCION = {
  probable: 6.5,
  desde: 5,
  hasta: 8,
  demasiadoAncho: false,
  cobertura: null,
  retencion: null,
  desglose: ["Tus notas."],
  faltan: [],
} as unknown as PrediccionDeNota;
const PROPS: PropsDelResumen = {
  resumen: VACIO,
  fallo: null,
  recargar: () => {},
  asignatura: {
    n_temas: 0,
    temas_cubiertos: 0,
    peso_examen: 60,
    peso_practicas: null,
    nota_minima: 5,
    objetivo_nota: null,
  } as Asignatura,
  temas: [],
  examenes: [],
  dominio: null,
  soloLectura: false,
  alPestana: () => {},
};

/** Lo que se lee, sin etiquetas. */
const leer = (cambios: Partial<PropsDelResumen>) =>
  renderToStaticMarkup(<ResumenDeAsignatura {...PROPS} {...cambios} />)
    .replace(/<\/?(strong|span|small)[^>]*>/g, "")
    .replace(/<[^>]+>/g, "|")
    .replaceAll("\u00a0", " ");

const dominio = (...medidos: (readonly [number, EstadisticaDeTema])[]) => ({
  temario: { temas: 3, dominados: 0, titulos: [] },
  medidos: new Map(medidos),
});
const marcados = [1, 2, 3].map((id) => tema(id, { estado: "dominado" }));

test("cada cifra se explica según lo que haya", () => {
  const casos: readonly (readonly [que: string, Partial<PropsDelResumen>, ...frases: string[]])[] = [
    [
      "una asignatura recién creada",
      {},
      "Aún no hay exámenes corregidos en modo examen",
      "Hacen falta 3 exámenes corregidos en modo examen y llevas 0",
      "Nada apuntado en los próximos 60 días",
      "Todavía no hay temario.",
      "Sin sesiones apuntadas",
      "Todavía no hay material",
      "60 %",
      "Sin marcar",
    ],
    ["sólo prácticas", { examenes: [examen(9, "practica")] }, "Aún no hay exámenes", "Ver los exámenes"],
    // Las medias se redondean como las notas: 6,35 es un 6,4.
    ["la media", { examenes: [6.3, 6.4, 6.3, 6.4].map((nota) => examen(nota)) }, "6,4 de media en 4 exámenes"],
    ["once exámenes", { examenes: Array(11).fill(examen(5)) }, "mira sólo los 10 últimos"],
    [
      "con nota probable",
      { resumen: { ...VACIO, prediccion: PREDICCION } },
      "un 6,5, entre un 5,0 y un 8,0.",
      "Sin IA: sale de tus exámenes, y las suposiciones",
    ],
    [
      "una banda que no dice nada",
      { resumen: { ...VACIO, prediccion: { ...PREDICCION, demasiadoAncho: true } } },
      "aunque podría ir de un 5,0 a un 8,0",
    ],
    ["nada confirmado", { temas: marcados, dominio: dominio() }, "no lo dicen de ninguno."],
    [
      "uno sin confirmar",
      { temas: marcados, dominio: dominio(medido(1, true), medido(2, true)) },
      "no lo dicen de uno.",
    ],
    ["el único marcado", { temas: marcados.slice(0, 1), dominio: dominio(medido(1, false)) }, "todavía no lo dicen.|"],
    [
      "un examen de varios días que ya ha empezado",
      {
        resumen: {
          ...VACIO,
          proximos: [{ que: "examen", id: 1, titulo: "Final", cuando: "2020-01-01", todoElDia: true }],
          masProximos: 1,
        },
      },
      "Examen|",
      "|hoy|",
      "Y una cosa más.",
    ],
    [
      "temas con pocas respuestas",
      { temas: [tema(1)], resumen: { ...VACIO, temasSinBase: 1 } },
      "Ningún tema tiene todavía 4 respuestas",
      "Otro tema tiene respuestas",
    ],
  ];
  for (const [que, cambios, ...frases] of casos) {
    const leido = leer(cambios);
    for (const frase of frases) expect(leido, que).toContain(frase);
  }
});

test("si el resumen falla se dice, se queda lo que no depende de él y nada parece estar cargando", () => {
  const roto = leer({ resumen: null, fallo: "No hay manera.", examenes: [examen(7)] });
  expect(roto).toContain("No se ha podido leer el resumen. No hay manera. Lo que hay sigue guardado.");
  expect(roto).toContain("7,0 de media en 1 examen corregido");
  expect(roto).not.toMatch(/Calculando|Buscando|Mirando|Sumando/);
  expect(leer({ resumen: null })).toContain("Calculando la nota probable");
});

test("en un curso cerrado no se ofrece nada que hacer", () => {
  const tarjetas = { vivas: 5, vencenHoy: 2, nuevas: 0 };
  const cerrado = leer({ soloLectura: true, resumen: { ...VACIO, proximos: null, tarjetas } });
  expect(cerrado).toContain("Es de un curso cerrado: ya no viene nada.");
  expect(cerrado).toContain("2 de 5");
  expect(cerrado).not.toMatch(/Empezar el repaso|Sus tareas|Calendario/);
});
