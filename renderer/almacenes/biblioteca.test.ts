import { contestar } from "../../pruebas/puenteDePrueba.ts";
import { beforeEach, expect, test } from "vitest";
import type { Asignatura } from "../../bridge/contrato/asignaturas.ts";
import type { Curso } from "../../bridge/contrato/estudios.ts";
import {
  type FilaDeFuente,
  type FiltroDeFuentes,
  fuentes,
  type ResultadoDeSoltar,
} from "../../bridge/contrato/fuentes.ts";
import { trabajos } from "../../bridge/contrato/trabajos.ts";
import { filtroDeBibliotecaVacio } from "./filtros.ts";
import { AlmacenDeAvisos, AlmacenDeBiblioteca, AlmacenDelCurso } from "./index.ts";

let pedidos: { curso: number; filtro: FiltroDeFuentes; contestar: (fuentes: FilaDeFuente[]) => void }[];
let alSoltar: ResultadoDeSoltar;

const biblioteca = AlmacenDeBiblioteca.getState;
const fuente = (id: number) => ({ id }) as FilaDeFuente;
const abrirCurso = (id: number) => AlmacenDelCurso.setState({ activo: { id } as Curso });
const avisos = () => AlmacenDeAvisos.getState().avisos.map(({ texto, tono }) => `${tono}: ${texto}`);

beforeEach(() => {
  pedidos = [];
  alSoltar = { aceptados: 0, repetidos: 0, rechazados: [] };
  contestar(
    fuentes.listar,
    (curso, filtro = {}) => new Promise((contestar) => pedidos.push({ curso, filtro, contestar })),
  );
  contestar(fuentes.resumen, () => ({ lista: 2, error: 1 }));
  contestar(fuentes.soltar, () => alSoltar);
  contestar(trabajos.cola, () => []);
  contestar(trabajos.carga, () => ({ pendientes: 0, corriendo: 0, error: 0 }));
  AlmacenDelCurso.setState({ asignaturas: [{ id: 3, nombre: "Biología" } as Asignatura] });
  AlmacenDeBiblioteca.setState({ filtro: filtroDeBibliotecaVacio });
  AlmacenDeAvisos.setState({ avisos: [] });
});

test("de dos listas pedidas seguidas cuenta la última, y la de otro curso no se queda a la vista", async () => {
  abrirCurso(1);
  const primera = biblioteca().cargar();
  biblioteca().ponerFiltro({ asignaturaId: 3 });
  biblioteca().ponerFiltro({ texto: "célula" });
  expect(pedidos.map(({ filtro }) => filtro.asignaturaId)).toEqual([null, 3]);
  pedidos[1]!.contestar([fuente(2)]);
  pedidos[0]!.contestar([fuente(1)]);
  await primera;
  await expect.poll(() => biblioteca().fuentes).toEqual([fuente(2)]);
  expect(biblioteca()).toMatchObject({ total: 3, cargado: true });

  abrirCurso(2);
  const otra = biblioteca().cargar();
  expect(biblioteca()).toMatchObject({ fuentes: [], total: 0, cargado: false });
  pedidos[2]!.contestar([fuente(9)]);
  await otra;
  expect(biblioteca().fuentes).toEqual([fuente(9)]);
});

test("cada cosa que puede pasar con lo soltado tiene su aviso, y dice dónde ha ido de verdad", async () => {
  abrirCurso(1);
  biblioteca().ponerFiltro({ asignaturaId: 3 });
  const perdida =
    "Esa asignatura ya no está en el curso abierto, así que lo soltado ha quedado sin clasificar. Colócalo desde la Biblioteca.";
  const carpeta = { nombre: "apuntes", motivo: "Eso es una carpeta" };
  const casos: [Partial<ResultadoDeSoltar>, string[]][] = [
    [
      { aceptados: 3, repetidos: 1, elRepetido: "tema.pdf", rechazados: [carpeta] },
      [
        "hecho: 3 ficheros dentro, en Biología.",
        "hecho: Ese fichero ya estaba en la biblioteca. No se ha vuelto a guardar ni se ha movido: sigue donde estaba.\ntema.pdf",
        "error: apuntes: Eso es una carpeta",
      ],
    ],
    [{ aceptados: 1, aviso: perdida }, [`error: ${perdida}`, "hecho: Un fichero dentro, sin clasificar."]],
    [
      { aceptados: 1, aviso: "Se ha reconocido como audio." },
      ["error: Se ha reconocido como audio.", "hecho: Un fichero dentro, en Biología."],
    ],
    [
      { rechazados: [carpeta, { nombre: "b.exe", motivo: "No entra" }] },
      ["error: 2 ficheros no han entrado. Eso es una carpeta:\napuntes\nNo entra: b.exe"],
    ],
  ];
  for (const [resultado, esperados] of casos) {
    AlmacenDeAvisos.setState({ avisos: [] });
    alSoltar = { aceptados: 0, repetidos: 0, rechazados: [], ...resultado };
    void biblioteca().soltar(["testigo"]);
    await expect.poll(avisos).toEqual(esperados);
  }
  AlmacenDeAvisos.setState({ avisos: [] });
  await biblioteca().soltar([]);
  expect(avisos()).toEqual(["error: Ahí no había ningún fichero. Arrastra el PDF o el documento en sí."]);
});
