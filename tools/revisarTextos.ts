/**
 * Dice qué no se leería de los textos que van dentro del programa, con su línea.
 *   npm run revisar-textos                                     todos
 *   npm run revisar-textos -- main/verbos/temarios/es.md       uno
 */
import { globSync, readFileSync } from "node:fs";
import { relative, resolve } from "node:path";
import { revisarTexto } from "./revisar/revisarTexto.ts";

const RAIZ = resolve(import.meta.dirname, "..");
const TEXTOS = "main/{verbos/temarios,materias/textos/*}/*.md";

const pedidos = process.argv.slice(2).map((ruta) => relative(RAIZ, resolve(process.env["INIT_CWD"] ?? "", ruta)));
const rutas = pedidos.length > 0 ? pedidos : globSync(TEXTOS, { cwd: RAIZ, exclude: ["**/README.md"] }).toSorted();

let fallos = 0;
for (const ruta of rutas) {
  const { hallazgos, porEscribir, sale } = revisarTexto(ruta, (otra) => readFileSync(resolve(RAIZ, otra), "utf8"));
  for (const { linea, frase, aviso } of hallazgos) console.log(`${ruta}:${linea}: ${aviso ? "(aviso) " : ""}${frase}`);
  const suyos = hallazgos.filter(({ aviso }) => !aviso).length;
  console.log(`${ruta}: ${suyos === 0 ? "se lee entero" : `fallos: ${suyos}`}. De aquí sale: ${sale}.`);
  if (porEscribir.length > 0) console.log(`${ruta}: por escribir: ${porEscribir.join("; ")}.`);
  fallos += suyos;
}
process.exitCode = fallos > 0 ? 1 : 0;
