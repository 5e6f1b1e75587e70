import { beforeAll, expect, test } from "vitest";
import { OPERACIONES } from "../../bridge/canales.ts";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { consultarTodas } from "../datos/index.ts";
import { canalesAtendidos } from "../nucleo/canales.ts";

const orvela = nucleoDePrueba();

/** Los registros de un curso: `cerrado` ya no se toca y `abierto` es otro. */
interface Registros {
  readonly curso: number;
  readonly asignatura: number;
  readonly tema: number;
  readonly nota: number;
}
let cerrado: Registros;
let abierto: Registros;

async function crear(nombre: string): Promise<Registros> {
  const curso = await orvela.estudios.crear({
    nombre,
    asignaturas: [{ nombre: "Lengua", temario: [{ titulo: "El verbo", nivel: 0 }] }],
  });
  const asignatura = (await orvela.asignaturas.listar(curso))[0]!.id;
  const tema = (await orvela.temas.listar(asignatura))[0]!.id;
  return { curso, asignatura, tema, nota: await orvela.notas.crear({ texto: "Apuntar", asignatura_id: asignatura }) };
}

beforeAll(async () => {
  cerrado = await crear("1.º de ESO");
  await orvela.estudios.cerrar(cerrado.curso);
  abierto = await crear("2.º de ESO");
});

const CERRADO = "1.º de ESO está cerrado. Para volver a tocarlo, reábrelo desde el Histórico.";
/** Nunca llegan a leerse: que el curso esté cerrado se dice antes. */
const MAL = { nombre: "", titulo: "" } as const;

/** Todo lo que cambia algo de un curso, con lo que contesta si está cerrado. */
const CAMBIAN: Readonly<Record<string, readonly [pedir: () => Promise<unknown>, frase: string]>> = {
  "estudios:activar": [
    () => orvela.estudios.activar(cerrado.curso),
    "Ese curso está cerrado. Para volver a trabajar en él, hay que reabrirlo.",
  ],
  "estudios:actualizar": [() => orvela.estudios.actualizar(cerrado.curso, MAL), CERRADO],
  "estudios:cerrar": [() => orvela.estudios.cerrar(cerrado.curso), "Ese curso ya estaba cerrado"],
  "estudios:reabrir": [() => orvela.estudios.reabrir(abierto.curso), "Ese curso ya estaba abierto"],
  "estudios:traspasar": [
    () =>
      orvela.estudios.traspasar({
        origen: cerrado.curso,
        destino: { id: cerrado.curso },
        asignaturas: [cerrado.asignatura],
        profesores: true,
        tarjetas: true,
        nuevas: true,
        ajustes: true,
      }),
    "No se puede traer un curso a sí mismo.",
  ],
  "asignaturas:crear": [() => orvela.asignaturas.crear(cerrado.curso, MAL), CERRADO],
  "asignaturas:actualizar": [() => orvela.asignaturas.actualizar(cerrado.asignatura, MAL), CERRADO],
  "asignaturas:eliminar": [() => orvela.asignaturas.eliminar(cerrado.asignatura), CERRADO],
  "temas:crear": [() => orvela.temas.crear(cerrado.asignatura, MAL), CERRADO],
  "temas:actualizar": [() => orvela.temas.actualizar(cerrado.tema, MAL), CERRADO],
  "temas:estado-rama": [() => orvela.temas.estadoRama(cerrado.tema, "dado"), CERRADO],
  "temas:reordenar": [() => orvela.temas.reordenar(cerrado.asignatura, []), CERRADO],
  "temas:importar": [() => orvela.temas.importar(cerrado.asignatura, [], true), CERRADO],
  "temas:eliminar": [() => orvela.temas.eliminar(cerrado.tema), CERRADO],
  "notas:crear": [() => orvela.notas.crear({ texto: "x", asignatura_id: cerrado.asignatura }), CERRADO],
  "notas:poner-asignatura": [() => orvela.notas.ponerAsignatura(abierto.nota, cerrado.asignatura), CERRADO],
  "notas:actualizar": [() => orvela.notas.actualizar(cerrado.nota, { resuelta: true }), CERRADO],
  "notas:eliminar": [() => orvela.notas.eliminar(cerrado.nota), CERRADO],
};

/** Leen, o crean algo que no es de ningún curso todavía. Borrar un curso cerrado sí se puede. */
const NO_CAMBIAN = new Set([
  "estudios:listar",
  "estudios:activo",
  "estudios:crear",
  "estudios:resumen",
  "estudios:cuenta-atras",
  "estudios:traspaso-previo",
  "estudios:que-se-lleva",
  "estudios:eliminar",
  "asignaturas:listar",
  "asignaturas:obtener",
  "asignaturas:dependencias",
  "asignaturas:colores",
  "temas:listar",
  "notas:listar-asignatura",
  "notas:listar-sueltas",
]);

const foto = () =>
  ["estudios", "asignaturas", "temas", "notas_sueltas", "calificaciones", "papelera", "ajustes"].map((tabla) =>
    consultarTodas(`SELECT * FROM ${tabla}`),
  );

test("un curso cerrado no se toca por ningún canal, y cada uno dice por qué", async () => {
  const antes = foto();
  for (const [canal, [pedir, frase]] of Object.entries(CAMBIAN)) {
    await expect(pedir().then(() => `${canal} ha dejado tocarlo`)).rejects.toThrow(frase);
  }
  expect(foto()).toEqual(antes);
});

test("no hay canal de estos dominios que se haya quedado sin mirar", () => {
  const dominios = new Set(["estudios", "asignaturas", "temas", "notas"]);
  const atendidos = new Set(canalesAtendidos());
  const sinMirar = OPERACIONES.map(({ entrada }) => entrada.nombre).filter(
    (canal) => dominios.has(canal.split(":")[0]!) && atendidos.has(canal) && !CAMBIAN[canal] && !NO_CAMBIAN.has(canal),
  );
  expect(sinMirar).toEqual([]);
});

test("lo de un curso no se cuelga de otro", async () => {
  const casos: [Promise<unknown>, string][] = [
    [
      orvela.notas.ponerAsignatura(cerrado.nota, abierto.asignatura),
      "Esa nota ya no está donde estaba: vuelve a abrir el Centro de Control.",
    ],
    [orvela.temas.crear(abierto.asignatura, { titulo: "x", padre_id: cerrado.tema }), "no es de esta asignatura"],
    [
      orvela.temas.reordenar(abierto.asignatura, [{ id: cerrado.tema, padre_id: null, orden: 0 }]),
      "Ese tema no es de esta asignatura",
    ],
    [
      orvela.estudios.cerrar(abierto.curso, [{ asignatura_id: cerrado.asignatura, nota: 5 }]),
      "Esa asignatura no es de este curso.",
    ],
    [orvela.temas.crear(999, { titulo: "x" }), "Eso ya no existe. Se ha borrado, aquí o desde otro sitio."],
  ];
  for (const [pedido, frase] of casos) await expect(pedido).rejects.toThrow(frase);
});
