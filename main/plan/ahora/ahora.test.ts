import { expect, test } from "vitest";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import type { MensajeDeCabecera } from "../../../bridge/contrato/plan.ts";
import type { NivelDeMensajes } from "../../../comun/aspecto/nivelesDeMensajes.ts";
import { hoy, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { preguntaDePrueba } from "../../../pruebas/bancoDePrueba.ts";
import { crearEvento, crearTarea } from "../../agenda/index.ts";
import { crearFuente } from "../../biblioteca/index.ts";
import { ejecutar, insertarFila } from "../../datos/index.ts";
import { datosDelMensaje } from "./datosDelMensaje.ts";
import { estadoDeAhora } from "./estadoDeAhora.ts";
import { type DatosDelMensaje, mensajeDelDia } from "./mensajeDelDia.ts";
import { type EstadoDeAhora, type LoQueSeAcerca, queHacerAhora } from "./queHacerAhora.ts";

const orvela = nucleoDePrueba();

const SIN_REPASO: EstadoDeAhora["repaso"] = {
  pendientes: 0,
  saldran: 0,
  vencen: 0,
  nuevas: 0,
  recortes: [],
  palabras: 0,
  verbos: 0,
  materias: 0,
  oposiciones: 0,
  hechasHoy: 0,
  esperanOtroDia: 0,
};
const examen = (dias: number, asignatura: string | null = "Física"): LoQueSeAcerca => ({
  titulo: "Parcial",
  tipo: "examen",
  dias,
  asignatura,
  asignaturaId: asignatura === null ? null : 1,
});
const entrega = (dias: number, asignatura: string | null = "Física"): LoQueSeAcerca => ({
  ...examen(dias, asignatura),
  tipo: "entrega",
});

test("primero lo que se pasa, luego lo que está encima, luego el repaso, y sólo una cosa", () => {
  const tareas = (...retrasos: number[]) => ({ tareas: retrasos.map((retraso) => ({ titulo: "Resumen", retraso })) });
  const repaso = (cuentas: Partial<EstadoDeAhora["repaso"]>) => ({ repaso: { ...SIN_REPASO, ...cuentas } });
  const casos: readonly (readonly [Partial<EstadoDeAhora>, string])[] = [
    [tareas(0), "Resumen | Vence hoy."],
    [tareas(0, 0), "Resumen | Vence hoy. Hay 1 tarea más que vence hoy."],
    [tareas(1), "Resumen | Se pasó hace 1 día."],
    [tareas(3, 0), "Resumen | Se pasó hace 3 días. Hay 1 tarea que vence hoy."],
    [tareas(3, 0, 0), "Resumen | Se pasó hace 3 días. Hay 2 tareas que vencen hoy."],
    [tareas(3, 1, 0, 0), "Resumen | Se pasó hace 3 días. Hay 1 tarea más que ya se pasó y 2 que vencen hoy."],
    [
      { ...tareas(5, 2, 1), seAcerca: [examen(0)] },
      "Resumen | Se pasó hace 5 días. Hay 2 tareas más que ya se pasaron.",
    ],
    [
      { seAcerca: [examen(0)], ...repaso({ pendientes: 9, saldran: 9, vencen: 9 }) },
      "Parcial | El examen de Física es hoy.",
    ],
    [
      { seAcerca: [examen(1), entrega(1), examen(2)] },
      "Parcial | El examen de Física es mañana. Ese mismo día hay también otra entrega.",
    ],
    [
      { seAcerca: [entrega(0, null), examen(0), examen(0), entrega(0)] },
      "Parcial | La entrega «Parcial» es hoy. Hoy hay también 2 exámenes más y otra entrega.",
    ],
    [
      { seAcerca: [examen(5)], ...repaso({ pendientes: 1, saldran: 1, vencen: 1 }) },
      "Repasar 1 tarjeta | Vence 1 tarjeta.",
    ],
    [
      repaso({ pendientes: 6, saldran: 4, vencen: 3, nuevas: 1, palabras: 2, hechasHoy: 1 }),
      "Repasar 6 tarjetas | Vencen 3 tarjetas, hay 1 tarjeta nueva sin empezar y salen 2 tarjetas de inglés. Hoy llevas 1 hecha.",
    ],
    [
      repaso({
        pendientes: 41,
        saldran: 40,
        vencen: 60,
        nuevas: 30,
        palabras: 1,
        recortes: [
          { que: "diario", tope: 40 },
          { que: "nuevas", tope: 10 },
          { que: "cerrados", tope: 10 },
        ],
      }),
      "Repasar 41 tarjetas | Vencen 60 tarjetas, hay 30 tarjetas nuevas sin empezar y sale 1 tarjeta de inglés. De todas, " +
        "hoy salen 41: el tope diario es de 40 sin contar las palabras, de las nuevas salen como mucho 10 al día y de los " +
        "cursos cerrados salen como mucho 10 al día.",
    ],
    [
      repaso({ pendientes: 15, verbos: 12, materias: 1, oposiciones: 2 }),
      "Repasar 15 tarjetas | Salen 12 tarjetas de verbos, sale 1 tarjeta de la prueba de acceso y salen 2 tarjetas de oposiciones.",
    ],
    [
      repaso({ pendientes: 6, saldran: 4, vencen: 5, verbos: 2, recortes: [{ que: "diario", tope: 4 }] }),
      "Repasar 6 tarjetas | Vencen 5 tarjetas y salen 2 tarjetas de verbos. De todas, hoy salen 6: el tope diario es de 4 " +
        "sin contar lo que no es del curso.",
    ],
    [{ seAcerca: [examen(14)] }, "Parcial | El examen de Física es en 14 días."],
    [
      repaso({ vencen: 12, hechasHoy: 60, esperanOtroDia: 12 }),
      "Por hoy ya has cumplido | El tope de repaso de hoy está cubierto, y las 12 tarjetas que quedan esperan a otro día. " +
        "No hay tareas para hoy, ni exámenes o entregas en los próximos 14 días.",
    ],
    [
      {},
      "No hay nada que venza hoy | Ni tarjetas de repaso, ni tareas con fecha, ni exámenes o entregas en los próximos 14 días.",
    ],
  ];
  for (const [estado, dicho] of casos) {
    const { titulo, porque } = queHacerAhora({
      repaso: SIN_REPASO,
      tareas: [],
      seAcerca: [],
      hayPreguntas: true,
      porSacar: null,
      ...estado,
    });
    expect(`${titulo} | ${porque}`).toBe(dicho);
  }
  expect(queHacerAhora(null)).toMatchObject({ que: "sin-curso", seccion: "estudios" });
});

const CALLADO: DatosDelMensaje = {
  loQueYaDiceAhora: "nada",
  seAcerca: [],
  hechoParaEl: null,
  hora: 12,
  estudioDeHoy: [],
  diasSinNada: null,
  tarjetasEsperando: 0,
  biblioteca: { rotos: 0, sinMirar: 0 },
  asignaturas: [],
};

test("la línea de la cabecera dice lo primero que tenga que decir, y lo que deja cada nivel", () => {
  const casos: readonly (readonly [
    Partial<DatosDelMensaje>,
    NivelDeMensajes,
    MensajeDeCabecera["de"] | null,
    string?,
  ])[] = [
    [{}, "cercano", null],
    [{ seAcerca: [examen(7)] }, "apagado", null],
    [{ seAcerca: [examen(7)] }, "discreto", "examen", "El examen de Física es en 7 días."],
    [{ seAcerca: [examen(8)] }, "cercano", null],
    [{ seAcerca: [entrega(1, null)] }, "discreto", "entrega", "La entrega «Parcial» es mañana."],
    [
      { seAcerca: [examen(1)], loQueYaDiceAhora: "examen", hechoParaEl: { minutos: 130, examenes: 1 } },
      "discreto",
      "antes-del-examen",
      "El examen de Física es mañana. Estas dos semanas llevas 2 h 10 min y 1 examen.",
    ],
    [
      {
        seAcerca: [examen(1)],
        loQueYaDiceAhora: "examen",
        hechoParaEl: { minutos: 0, examenes: 0 },
        biblioteca: { rotos: 2, sinMirar: 1 },
      },
      "normal",
      "material-roto",
      "Hay 2 cosas en la Biblioteca que no se han podido leer.",
    ],
    [
      {
        hora: 21,
        estudioDeHoy: [
          { tipo: "repaso", minutos: 25 },
          { tipo: "lectura", minutos: 15 },
        ],
      },
      "cercano",
      "cierre-del-dia",
      "Hoy llevas 40 min: 25 min de repaso y 15 min de lectura. Puedes dejarlo aquí.",
    ],
    [
      {
        hora: 23,
        estudioDeHoy: [
          { tipo: "repaso", minutos: 70 },
          { tipo: "juego", minutos: 0 },
        ],
      },
      "cercano",
      "cierre-del-dia",
      "Hoy llevas 1 h 10 min de repaso. Puedes dejarlo aquí.",
    ],
    [{ hora: 20, estudioDeHoy: [{ tipo: "repaso", minutos: 70 }] }, "cercano", null],
    [{ hora: 21, estudioDeHoy: [{ tipo: "repaso", minutos: 24 }] }, "cercano", null],
    [
      { diasSinNada: 3, tarjetasEsperando: 5 },
      "cercano",
      "vuelta",
      "No hay ninguna sesión desde hace 3 días. Te esperan 5 tarjetas.",
    ],
    [
      { diasSinNada: 30, tarjetasEsperando: 1 },
      "cercano",
      "vuelta",
      "No hay ninguna sesión desde hace 30 días. Te espera una tarjeta.",
    ],
    [{ diasSinNada: 2, tarjetasEsperando: 5 }, "cercano", null],
    [{ diasSinNada: 31, tarjetasEsperando: 5 }, "cercano", null],
    [{ diasSinNada: 3 }, "cercano", null],
    [{ diasSinNada: 3, tarjetasEsperando: 5 }, "normal", null],
    [
      { biblioteca: { rotos: 0, sinMirar: 1 } },
      "normal",
      "material-sin-mirar",
      "Desde ayer hay una cosa nueva en la Biblioteca de la que puedes hacer apuntes.",
    ],
    [{ biblioteca: { rotos: 1, sinMirar: 1 } }, "discreto", null],
    [{ biblioteca: { rotos: 0, sinMirar: 1 }, loQueYaDiceAhora: "material" }, "normal", null],
    [
      {
        asignaturas: [
          { nombre: "Música", diasSinTocar: 14 },
          { nombre: "Ética", diasSinTocar: 20 },
          { nombre: "Dibujo", diasSinTocar: 20 },
          { nombre: "Latín", diasSinTocar: 31 },
          { nombre: "Física", diasSinTocar: 7 },
        ],
      },
      "cercano",
      "asignatura-parada",
      "De Dibujo no hay ninguna sesión desde hace 20 días.",
    ],
    [
      {
        asignaturas: [
          { nombre: "Música", diasSinTocar: 20 },
          { nombre: "Física", diasSinTocar: 8 },
          { nombre: "Latín", diasSinTocar: null },
        ],
      },
      "cercano",
      null,
    ],
  ];
  for (const [datos, nivel, de, texto] of casos) {
    expect(mensajeDelDia({ ...CALLADO, ...datos }, nivel)).toEqual(de && { de, texto });
  }
});

test("sin nada que venza, dice el paso siguiente de lo último que ha entrado, hasta que se puede estudiar", async () => {
  const estudio_id = await orvela.estudios.crear({ nombre: "Primer curso", asignaturas: [{ nombre: "Historia" }] });
  const meter = (titulo: string, texto_bruto: string | null) => {
    const id = crearFuente({ estudio_id, tipo: texto_bruto === null ? "foto" : "pdf", origen: "manual", titulo });
    ejecutar("UPDATE fuentes SET estado = 'lista', texto_bruto = ? WHERE id = ?", texto_bruto, id);
    return id;
  };
  const toca = async () => {
    const { titulo, material } = await orvela.plan.ahora();
    return [titulo, material];
  };
  expect(await toca()).toEqual(["No hay nada que venza hoy", undefined]);
  const foto = meter("IMG 4512", null);
  expect(await toca()).toEqual(["Di de qué asignatura son tus fotos", undefined]);
  const fuente = meter("La Revolución Industrial", "Empezó en Inglaterra.");
  const guia = meter("Guía de Historia", "# Temario\n1. Roma\n2. Grecia\n3. Egipto\n# Evaluación");
  expect(await toca()).toEqual([
    "Haz apuntes de «La Revolución Industrial»",
    { fuente, apunte: null, temarioDe: null },
  ]);
  const apunte = insertarFila("apuntes", {
    estudio_id,
    fuente_id: fuente,
    tipo: "resumen",
    titulo: "x",
    contenido_md: "x",
  });
  meter("Lo de después", "Otra cosa.");
  expect(await toca()).toEqual(["Saca preguntas de «La Revolución Industrial»", { fuente, apunte, temarioDe: null }]);
  preguntaDePrueba({ estudio_id, apunte_id: apunte });
  expect(await toca()).toEqual(["Haz apuntes de «Lo de después»", expect.anything()]);

  const [historia] = await orvela.asignaturas.listar(estudio_id);
  await orvela.fuentes.actualizar(guia, { asignatura_id: historia!.id });
  expect(await toca()).toEqual([
    "Saca el temario de Historia",
    { fuente: guia, apunte: null, temarioDe: historia!.id },
  ]);

  // De una foto se copia lo que pone, y de lo copiado salen preguntas.
  ejecutar("DELETE FROM fuentes WHERE id <> ?", foto);
  await orvela.fuentes.actualizar(foto, { asignatura_id: historia!.id });
  expect(await toca()).toEqual([
    "Copia lo que pone en una foto de Historia",
    { fuente: foto, apunte: null, temarioDe: null },
  ]);
  const copiado = await orvela.apuntes.escribir(foto, { titulo: "La Restauración", contenido_md: "Cánovas." });
  expect(await toca()).toEqual([
    "Saca preguntas de «La Restauración»",
    { fuente: foto, apunte: copiado, temarioDe: null },
  ]);

  // Y si lo que se ha copiado es la hoja del temario, de ahí sale.
  await orvela.apuntes.escribir(foto, { titulo: "Guía", contenido_md: "Temario\n1. Roma\n2. Grecia\n3. Egipto" });
  expect(await toca()).toEqual(["Saca el temario de Historia", expect.anything()]);
  expect((await orvela.fuentes.temario(foto)).lineas).toBe("1. Roma\n2. Grecia\n3. Egipto");
  await orvela.estudios.cerrar(estudio_id);
});

const HOY = "2026-05-11";
const MEDIODIA = new Date(`${HOY}T12:00`);
const hace = (dias: number) => sumarDias(HOY, -dias);

test("lo que se cuenta sale del curso: tareas con retraso, exámenes, lo estudiado de cada asignatura y el material", async () => {
  expect(await orvela.plan.ahora()).toMatchObject({ que: "sin-curso" });
  expect(await orvela.plan.mensajeDelDia()).toBeNull();
  const asignaturas = ["Biología", "Física", "Latín"].map((nombre) => ({ nombre }));
  const curso = await orvela.estudios.crear({ nombre: "Curso", asignaturas });
  const [biologia, fisica] = (await orvela.asignaturas.listar(curso)).map(({ id }) => id) as [number, number];

  crearTarea({ titulo: "Sin fecha", estudio_id: curso });
  crearTarea({ titulo: "De mañana", vence_en: sumarDias(HOY, 1), estudio_id: curso });
  crearTarea({ titulo: "Pasada", vence_en: hace(2), estudio_id: curso });
  const evento = { estudio_id: curso, todo_el_dia: true };
  crearEvento({ ...evento, titulo: "General", tipo: "examen", inicio: sumarDias(HOY, 1) });
  crearEvento({ ...evento, titulo: "Parcial", tipo: "examen", inicio: sumarDias(HOY, 2), asignatura_id: biologia });
  crearEvento({ ...evento, titulo: "Trabajo", tipo: "entrega", inicio: sumarDias(HOY, 15) });
  crearEvento({ ...evento, titulo: "Dentista", tipo: "evento", inicio: HOY });
  const estado = estadoDeAhora(curso, MEDIODIA);
  expect(estado.tareas).toEqual([{ titulo: "Pasada", retraso: 2 }]);
  expect(estado.seAcerca.map(({ titulo, dias }) => [titulo, dias])).toEqual([
    ["General", 1],
    ["Parcial", 2],
  ]);
  // Un examen se prepara donde haya con qué: sin preguntas, en Examinación no se puede hacer nada.
  const seVaA = () => queHacerAhora({ ...estadoDeAhora(curso, MEDIODIA), tareas: [] }).seccion;
  expect(seVaA()).toBe("biblioteca");
  preguntaDePrueba({ estudio_id: curso });
  expect(seVaA()).toBe("examinacion");
  ejecutar("DELETE FROM preguntas");

  const sesion = (asignatura_id: number, dia: string, minutos: number) => {
    const inicio = new Date(`${dia}T23:30`).toISOString();
    insertarFila("sesiones_estudio", {
      estudio_id: curso,
      asignatura_id,
      tipo: "lectura",
      inicio,
      fin: inicio,
      minutos,
    });
  };
  sesion(biologia, hace(4), 50);
  sesion(biologia, hace(20), 60);
  const momento = new Date(`${hace(5)}T10:00`).toISOString();
  const hecho = { terminado_en: momento, n_preguntas: 2, estado: "corregido", titulo: "x" };
  const examenHecho = insertarFila("examenes", { estudio_id: curso, ...hecho });
  const responder = (asignatura_id: number, respuesta: string | null) =>
    insertarFila("respuestas", {
      examen_id: examenHecho,
      pregunta_id: preguntaDePrueba({ estudio_id: curso, asignatura_id }),
      respuesta,
    });
  responder(biologia, "a");
  responder(biologia, "b");
  responder(fisica, null);
  const tarjeta_id = insertarFila("tarjetas", { estudio_id: curso, asignatura_id: fisica, anverso: "a", reverso: "b" });
  insertarFila("repasos", { tarjeta_id, valoracion: 3, dia_local: hace(16) });

  const fuente = (estado: string, dias: number, texto: string | null = null) => {
    const id = crearFuente({ estudio_id: curso, tipo: "pdf", origen: "manual", titulo: "PDF" });
    const cambios = [estado, texto, `${hace(dias)} 10:00:00`];
    ejecutar("UPDATE fuentes SET estado = ?, texto_bruto = ?, creado_en = ? WHERE id = ?", ...cambios, id);
    return id;
  };
  fuente("error", 8);
  const roto = () => datosDelMensaje(curso, MEDIODIA).biblioteca.rotos;
  expect(roto()).toBe(0);
  fuente("error", 7);
  expect(roto()).toBe(2);
  fuente("lista", 1, "La célula.");
  fuente("lista", 1); // una foto que no se ha podido leer
  fuente("lista", 2, "La célula.");

  expect(datosDelMensaje(curso, MEDIODIA)).toMatchObject({
    loQueYaDiceAhora: "tarea",
    hechoParaEl: { minutos: 50, examenes: 1 },
    diasSinNada: 4,
    biblioteca: { sinMirar: 1 },
    asignaturas: [
      { nombre: "Biología", diasSinTocar: 4 },
      { nombre: "Física", diasSinTocar: 16 },
      { nombre: "Latín", diasSinTocar: null },
    ],
  });

  await orvela.ajustes.escribir("mensajes_intensidad", "apagado");
  crearEvento({ ...evento, titulo: "Final", tipo: "examen", inicio: hoy() });
  expect(await orvela.plan.mensajeDelDia()).toBeNull();
  expect(await orvela.plan.ahora()).toMatchObject({ que: "tarea" });
  await orvela.estudios.cerrar(curso);
  expect(await orvela.plan.ahora()).toMatchObject({ que: "sin-curso" });
});
