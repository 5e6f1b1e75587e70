import { expect, test } from "vitest";
import { esNombreDeCamara } from "./nombreDeCamara.ts";

test("se distingue el nombre que pone una cámara del que ha puesto alguien", () => {
  const deCamara = [
    "IMG 4512",
    "IMG 20261214 171203 (1)",
    "IMG 20261214 WA0003",
    "20261214 171203",
    "PXL 20261214 171203123",
    "DSC 0042",
    "WhatsApp Image 2026-12-14 at 17.20.01",
    "WhatsApp Image 2026-12-14 at 17.20.01 (2)",
    "Captura de pantalla 2026-12-14 171203",
  ];
  const deAlguien = [
    "Pizarra",
    "Tema 3",
    "1898",
    "Historia 2",
    "Foto de la pizarra",
    "12 de octubre",
    "Captura lengua",
  ];
  expect(deCamara.filter((titulo) => !esNombreDeCamara(titulo))).toEqual([]);
  expect(deAlguien.filter(esNombreDeCamara)).toEqual([]);
});
