import { avisar, contestar } from "../../pruebas/puenteDePrueba.ts";
import { beforeEach, expect, test } from "vitest";
import { type AvisoDeDegradado, ia, type ProveedoresDeIa } from "../../bridge/contrato/ia.ts";
import {
  AlmacenDeAvisos,
  AlmacenDeDegradados,
  AlmacenDelProveedorDeIA,
  escucharDegradados,
  recogerDegradadosPendientes,
} from "./index.ts";

beforeEach(() => AlmacenDeAvisos.setState({ avisos: [] }));

test("sólo es del ordenador lo que no sale de él: Ollama también tiene modelos en la nube", async () => {
  const modelos = { potente: "llama3.1:8b", medio: "llama3.1:8b", rapido: "llama3.2:3b" };
  const casos = [
    ["ollama", "llama3.2:3b", true],
    ["ollama", "gpt-oss:120b-cloud", false],
    ["gemini", "llama3.2:3b", false],
  ] as const;
  for (const [cual, rapido, esLocal] of casos) {
    contestar(
      ia.proveedores,
      () =>
        ({
          cual,
          lista: [{ clave: cual, nombre: `El de ${cual}` }],
          modelos: { ollama: { ...modelos, rapido } },
        }) as unknown as ProveedoresDeIa,
    );
    await AlmacenDelProveedorDeIA.getState().cargar();
    expect(AlmacenDelProveedorDeIA.getState()).toMatchObject({ clave: cual, nombre: `El de ${cual}`, esLocal });
  }
});

test("el paso al modelo barato se dice una vez: donde se pidió o, si ya no se ve, en un aviso", async () => {
  const aviso = (funcion: string, llevas = 1) =>
    ({ funcion, frase: `${funcion}: llevas ${llevas} €` }) as AvisoDeDegradado;
  const textos = () => AlmacenDeAvisos.getState().avisos.map(({ texto }) => texto);
  escucharDegradados();
  const desmontar = AlmacenDeDegradados.getState().montar("traducir");
  avisar(ia.alDegradar, aviso("traducir"));
  expect(textos()).toEqual([]);
  expect(AlmacenDeDegradados.getState().ultimos["traducir"]).toBeDefined();
  desmontar();
  for (const llevas of [1, 2, 3]) avisar(ia.alDegradar, aviso("traducir", llevas));
  contestar(ia.degradadosPendientes, () => [aviso("orientar")]);
  await recogerDegradadosPendientes();
  expect(textos()).toEqual(["traducir: llevas 3 €", "orientar: llevas 1 €"]);
});
