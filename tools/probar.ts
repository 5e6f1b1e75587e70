/**
 * Comprueba los tipos y el estilo, pasa las pruebas que se le digan, o todas, y lo último que escribe dice cómo ha ido. Un
 * fichero que falla se repite solo, desde el principio y en el mismo orden; si a la segunda pasa es inestable, y se dice
 * cuál. Puede ser un ordenador ahogado, pero una respuesta que se pierde una vez de cada diez se ve igual: con `CI` puesto
 * cuenta como un fallo más.
 */
import { exec } from "node:child_process";
import { relative } from "node:path";
import { promisify } from "node:util";
import { startVitest, type TestModule } from "vitest/node";
import { programaDeVoz } from "../pruebas/voz/index.ts";

/** Si fallan más, no es el ordenador. */
const CUANTOS_SE_REPITEN = 5;

/** Van todas a la vez, porque ninguna llena el ordenador. La última deja hecho lo que abren las pruebas. */
const ANTES_DE_LAS_PRUEBAS = ["npm run typecheck", "npm run lint", "node tools/preparar.mjs construir"];

const semilla = Date.now();

interface Pasada {
  readonly cuantas: number;
  readonly fallan: readonly TestModule[];
  /** Ha fallado algo que no es de ningún fichero: una promesa que nadie esperaba, un proceso que se cae. */
  readonly algoSuelto: boolean;
}

async function saleBien(orden: string): Promise<boolean> {
  try {
    await promisify(exec)(orden, { maxBuffer: Infinity });
    return true;
  } catch (fallo) {
    const { stdout, stderr } = fallo as { stdout: string; stderr: string };
    console.log(`${stdout}${stderr}`);
    return false;
  }
}

async function pasar(ficheros: readonly string[]): Promise<Pasada> {
  process.exitCode = 0;
  const vitest = await startVitest([...ficheros], { run: true, sequence: { seed: semilla } });
  await vitest.close();
  const modulos = vitest.state.getTestModules();
  const fallan = modulos.filter((modulo) => !modulo.ok());
  return {
    cuantas: modulos.reduce((suma, modulo) => suma + [...modulo.children.allTests()].length, 0),
    fallan,
    algoSuelto: vitest.state.getUnhandledErrors().length > 0 || (fallan.length === 0 && process.exitCode !== 0),
  };
}

const nombrar = (modulos: readonly TestModule[]): string =>
  modulos
    .map((modulo) => {
      const pruebas = Array.from(modulo.children.allTests("failed"), ({ fullName }) => `«${fullName}»`);
      return [relative(process.cwd(), modulo.moduleId), ...pruebas].join(" ");
    })
    .join(", ");

const pedidas = process.argv.slice(2);
if (!(await Promise.all(ANTES_DE_LAS_PRUEBAS.map(saleBien))).every(Boolean)) process.exit(1);
// Compilarlo tarda un minuto: se empieza ya, en los ratos que dejan las demás. Si no se puede, lo dirá su prueba.
if (pedidas.length === 0) programaDeVoz().catch(() => {});
const primera = await pasar(pedidas);
const seRepiten = primera.fallan.length <= CUANTOS_SE_REPITEN ? primera.fallan : [];
if (seRepiten.length > 0) console.log(`\nSe repite lo que ha fallado: ${nombrar(seRepiten)}`);
const segunda = seRepiten.length > 0 ? await pasar(seRepiten.map(({ moduleId }) => moduleId)) : undefined;

const fallan = segunda?.fallan ?? primera.fallan;
const inestables = seRepiten.filter(({ moduleId }) => !fallan.some((otro) => otro.moduleId === moduleId));
const algoSuelto = primera.algoSuelto || segunda?.algoSuelto;

// La última línea es lo peor que ha pasado.
const lineas = [
  inestables.length > 0 && `INESTABLE, ha fallado y a la segunda ha pasado: ${nombrar(inestables)}`,
  algoSuelto && "FALLA algo fuera de las pruebas: arriba pone qué.",
  fallan.length > 0 && `FALLA, y arriba pone por qué: ${nombrar(fallan)}`,
].filter(Boolean);
console.log(`\n${lineas.join("\n") || `Todo bien. Pruebas pasadas: ${primera.cuantas}.`}`);
process.exit(fallan.length > 0 || algoSuelto || (inestables.length > 0 && process.env["CI"]) ? 1 : 0);
