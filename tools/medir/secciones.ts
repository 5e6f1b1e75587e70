import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import type { Programa } from "../../pruebas/extremo/programa.ts";
import { ficheroDeOposicion } from "../../pruebas/oposicionDePrueba.ts";
import { mediana, type Medida } from "./medida.ts";
import { abrirConDias } from "./portada.ts";

const DOS_ANOS = 730;
const VECES = 5;
/** Si en este rato no cambia nada, ya no falta nada por llegar. */
const CALMA = 600;
/** De una sección a la siguiente: así ninguna se mide estando ya en ella. */
const SECCIONES = [
  "Centro de Control",
  "Estudios",
  "Biblioteca",
  "Examinación",
  "Repaso",
  "Calendario",
  "Tareas",
  "Diario",
  "Orvela",
  "Modo Feynman",
  "Tiempos verbales",
  "Prueba de acceso",
  "Auxiliar de sumas",
  "Jugar",
  "Metas",
] as const;

/** Lo que tarda cada sección en tener puesto todo lo suyo, con dos años de datos y con tres días, y todos los módulos encendidos. */
export async function* medir(): AsyncGenerator<Medida> {
  await using conAnos = await abrirConDias(DOS_ANOS);
  await using reciente = await abrirConDias(3);
  await Promise.all([conAnos, reciente].map(encenderModulos));
  const esperas = { conAnos: new Map<string, number[]>(), reciente: new Map<string, number[]>() };
  for (let vez = 0; vez < VECES; vez++) {
    await visitarlasTodas(reciente, esperas.reciente);
    await visitarlasTodas(conAnos, esperas.conAnos);
  }
  for (const seccion of SECCIONES) {
    yield {
      que: `abrir «${seccion}» entera, con dos años de datos`,
      valor: mediana(esperas.conAnos.get(seccion)!),
      referencia: mediana(esperas.reciente.get(seccion)!),
      unidad: "ms",
    };
  }
}

async function encenderModulos({ datos, pagina, puente }: Programa): Promise<void> {
  mkdirSync(join(datos, "oposiciones"), { recursive: true });
  writeFileSync(join(datos, "oposiciones", "aux_sumas.oposicion"), ficheroDeOposicion());
  await puente.oposiciones.interruptor("aux_sumas", true);
  await puente.verbos.interruptor("modulo", true);
  for (const { clave } of (await puente.materias.estado()).materias) await puente.materias.interruptor(clave, true);
  await pagina.reload();
}

async function visitarlasTodas({ pagina }: Programa, esperas: Map<string, number[]>): Promise<void> {
  await pagina.getByRole("button", { name: "Ajustes", exact: true }).click();
  for (const seccion of SECCIONES) {
    const espera = await pagina.evaluate(abrirEntera, [seccion, CALMA] as const);
    esperas.set(seccion, [...(esperas.get(seccion) ?? []), espera]);
  }
}

/** Corre en la página: hasta lo último que cambia en ella, que es cuando ha llegado todo lo que ha pedido. */
async function abrirEntera([seccion, calma]: readonly [string, number]): Promise<number> {
  const boton = [...document.querySelectorAll("nav button")].find((uno) => uno.textContent?.trim().endsWith(seccion));
  const inicio = performance.now();
  let ultimoCambio = inicio;
  const vigia = new MutationObserver(() => (ultimoCambio = performance.now()));
  vigia.observe(document.querySelector("#contenido")!, { subtree: true, childList: true, characterData: true });
  (boton as HTMLButtonElement).click();
  while (performance.now() - ultimoCambio < calma || document.querySelector("#contenido .esqueleto")) {
    await new Promise((seguir) => setTimeout(seguir, 20));
  }
  vigia.disconnect();
  return ultimoCambio - inicio;
}
