import { expect, test } from "vitest";
import {
  anidar,
  type Arbol,
  type DestinoDelTema,
  escribirOrden,
  hacerArbol,
  mover,
  sacar,
  soltarSobre,
  vecinoAlBorrar,
} from "./ordenDelTemario.ts";

// El temario se escribe «1(2 3) 4 5(6)»: tres temas, el primero con dos subtemas y el último con uno.
const TEMARIO = "1(2 3 7) 4 5(6)";
const leer = (escrito: string): Arbol =>
  [...escrito.matchAll(/(\d+)(?:\(([\d ]+)\))?/g)].map(([, id, subtemas]) => ({
    id: Number(id),
    subtemas: subtemas ? subtemas.split(" ").map(Number) : [],
  }));
const escribir = (arbol: Arbol | null) =>
  arbol && arbol.map(({ id, subtemas }) => id + (subtemas.length > 0 ? `(${subtemas.join(" ")})` : "")).join(" ");

test("subir y bajar no sacan a un tema de donde está, y en los extremos no hacen nada", () => {
  const casos = [
    [4, -1, "4 1(2 3 7) 5(6)"],
    [1, 1, "4 1(2 3 7) 5(6)"],
    [3, 1, "1(2 7 3) 4 5(6)"],
    [1, -1, null],
    [5, 1, null],
    [7, 1, null],
    [6, -1, null],
    [99, 1, null],
  ] as const;
  for (const [id, paso, queda] of casos) expect(escribir(mover(leer(TEMARIO), id, paso)), `${id}, ${paso}`).toBe(queda);
});

test("un tema se mete dentro del anterior, y un subtema sale justo detrás del suyo sin llevarse a los demás", () => {
  expect(escribir(anidar(leer(TEMARIO), 4))).toBe("1(2 3 7 4) 5(6)");
  expect(anidar(leer(TEMARIO), 1)).toBeNull();
  expect(anidar(leer(TEMARIO), 2)).toBeNull();
  expect(escribir(sacar(leer(TEMARIO), 3))).toBe("1(2 7) 3 4 5(6)");
  expect(sacar(leer(TEMARIO), 4)).toBeNull();
});

test("lo que se arrastra cae delante de un tema, dentro de él o al final, y si no cambia nada no se manda", () => {
  const casos: readonly (readonly [id: number, destino: DestinoDelTema, queda: string | null])[] = [
    [5, 1, "5(6) 1(2 3 7) 4"],
    [1, 5, "4 1(2 3 7) 5(6)"],
    [1, 4, null],
    [1, "final", "4 5(6) 1(2 3 7)"],
    [5, "final", null],
    [4, 2, null],
    [4, 4, null],
    [2, 5, "1(3 7) 4 5(6 2)"],
    [2, 1, "1(3 7 2) 4 5(6)"],
    [7, 1, null],
    [7, 2, "1(7 2 3) 4 5(6)"],
    [2, 6, "1(3 7) 4 5(2 6)"],
    [2, "final", "1(3 7) 4 5(6) 2"],
  ];
  for (const [id, destino, queda] of casos) {
    expect(escribir(soltarSobre(leer(TEMARIO), id, destino)), `${id} sobre ${destino}`).toBe(queda);
  }
});

test("se manda el orden entero, y al borrar el foco pasa al tema de al lado que siga ahí", () => {
  const orden = escribirOrden(leer("1(2 3) 4"));
  expect(orden).toEqual([
    { id: 1, padre_id: null, orden: 0 },
    { id: 2, padre_id: 1, orden: 0 },
    { id: 3, padre_id: 1, orden: 1 },
    { id: 4, padre_id: null, orden: 1 },
  ]);
  expect(hacerArbol(orden)).toEqual(leer("1(2 3) 4"));
  const casos = [
    [1, 4],
    [2, 3],
    [4, 3],
  ] as const;
  for (const [borrado, vecino] of casos) expect(vecinoAlBorrar(orden, borrado), `al borrar ${borrado}`).toBe(vecino);
  expect(vecinoAlBorrar(orden.slice(0, 3), 1)).toBeNull();
});
