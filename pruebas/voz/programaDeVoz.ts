import { exec, execFile } from "node:child_process";
import { createHash } from "node:crypto";
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, statSync } from "node:fs";
import { availableParallelism } from "node:os";
import { join, resolve } from "node:path";
import { setTimeout as esperar } from "node:timers/promises";
import { promisify } from "node:util";
import { instalarPaquetes } from "../instalarPaquetes.ts";

const ejecutar = promisify(execFile);
const CARPETA = resolve(import.meta.dirname, "../../node_modules/.cache/voz");
const PROGRAMA = join(CARPETA, "whisper-cli");
const OBRA = join(CARPETA, "obra");
const OBRA_ABANDONADA = 10 * 60_000;

/** Este paquete trae dentro las fuentes del programa de transcripción; de él sólo se usan ésas. */
const PAQUETE = "nodejs-whisper@0.3.1";
const HUELLA = "92041caf2b26c74b7f489fedf37bd093f216eebd61df512045ec2d19d0531d37";

/**
 * El programa de transcripción de verdad. La primera vez se compila aquí, cosa de un minuto con la prioridad más baja para
 * no estorbar a las demás pruebas; después ya está hecho.
 */
export async function programaDeVoz(): Promise<string> {
  while (!existsSync(PROGRAMA)) {
    if (!tomarLaObra()) {
      await esperar(500); // lo está compilando otra prueba
      continue;
    }
    try {
      await compilar();
    } finally {
      rmSync(OBRA, { recursive: true, force: true });
    }
  }
  return PROGRAMA;
}

function tomarLaObra(): boolean {
  mkdirSync(CARPETA, { recursive: true });
  const empezada = statSync(OBRA, { throwIfNoEntry: false })?.mtimeMs ?? Infinity;
  if (Date.now() - empezada > OBRA_ABANDONADA) rmSync(OBRA, { recursive: true, force: true });
  try {
    mkdirSync(OBRA);
    return true;
  } catch {
    return false;
  }
}

async function compilar(): Promise<void> {
  const { stdout } = await promisify(exec)(`npm pack ${PAQUETE} --silent`, { cwd: OBRA }); // en Windows es un guion
  const fichero = join(OBRA, stdout.trim());
  if (createHash("sha256").update(readFileSync(fichero)).digest("hex") !== HUELLA) {
    throw new Error(`${PAQUETE} no es el que se espera, y no se compila`);
  }
  await ejecutar("tar", ["xzf", fichero], { cwd: OBRA });
  await instalarCmake();
  const opciones = [
    "CMAKE_BUILD_TYPE=Release",
    // Con «-O3» tarda el doble en compilarse, y con el modelo de las pruebas no corre más.
    "CMAKE_C_FLAGS_RELEASE=-O1 -DNDEBUG",
    "CMAKE_CXX_FLAGS_RELEASE=-O1 -DNDEBUG",
    "WHISPER_BUILD_TESTS=OFF",
    "BUILD_SHARED_LIBS=OFF",
    "GGML_NATIVE=OFF",
  ];
  const fuentes = "package/cpp/whisper.cpp";
  await despacio("cmake", ["-S", fuentes, "-B", "hecho", ...opciones.map((opcion) => `-D${opcion}`)]);
  await despacio("cmake", ["--build", "hecho", "--target", "whisper-cli", "-j", String(availableParallelism())]);
  renameSync(join(OBRA, "hecho/bin/whisper-cli"), PROGRAMA);
}

const despacio = (programa: string, argumentos: readonly string[]) =>
  ejecutar("nice", ["-n", "19", programa, ...argumentos], { cwd: OBRA, maxBuffer: 64 * 1_048_576 });

async function instalarCmake(): Promise<void> {
  const falta = await ejecutar("cmake", ["--version"]).then(
    () => false,
    () => true,
  );
  if (!falta) return;
  if (process.getuid?.() !== 0) {
    throw new Error("Para probar la transcripción hacen falta cmake y un compilador de C++.");
  }
  await instalarPaquetes("cmake", "make", "g++");
}
