import { execFileSync } from "node:child_process";
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { ArbolGenealogico } from "../../bridge/contrato/juegosDeMaterias.ts";
import { desempaquetar } from "./desempaquetar.ts";

/** Dos programas de genética hechos por otros. Nada, donde no se pueden tener. */
export async function juecesDeBiologia() {
  const carpeta = await desempaquetar("jueces-de-biologia", "fastlink", "python3-biopython");
  return carpeta === null
    ? null
    : {
        admiten: (arboles: readonly ArbolGenealogico[], modo: Modo) => admiten(carpeta, arboles, modo),
        traducir: (secuencias: readonly string[]) => traducir(carpeta, secuencias),
      };
}

type Modo = "AD" | "AR" | "XD" | "XR";

/** Con ninguna copia del alelo, con una y con dos: 1 si la enfermedad se ve. */
const SE_VE: Readonly<Record<Modo, string>> = { AD: "0 1 1", AR: "0 0 1", XD: "0 1 1", XR: "0 0 1" };
/** Los que «no llevan el alelo» tienen su propia clase: en ella se vería con una sola copia. */
const SI_LO_LLEVARA = "0 1 1";

function admiten(carpeta: string, arboles: readonly ArbolGenealogico[], modo: Modo): boolean[] {
  const obra = mkdtempSync(join(tmpdir(), "orvela-familias-"));
  try {
    const enElX = modo.startsWith("X");
    const clases = [SE_VE[modo], SI_LO_LLEVARA].flatMap((clase) => (enElX ? [clase, "0 1"] : [clase]));
    const datos = [
      `1 0 ${enElX ? 1 : 0} 5`,
      "0 0.0 0.0 0",
      "1",
      "1 2",
      "0.5 0.5",
      "2",
      ...clases,
      "0 0",
      "0.0",
      "1 0.1 0.45",
    ];
    writeFileSync(join(obra, "datafile.dat"), `${datos.join("\n")}\n`);
    writeFileSync(join(obra, "pedfile.dat"), `${arboles.flatMap(escribirFamilia).join("\n")}\n`);
    const salida = execFileSync(join(carpeta, "usr/bin/unknown"), {
      cwd: obra,
      encoding: "utf8",
      input: "\n".repeat(10_000), // se para a cada familia que no cuadra
      stdio: ["pipe", "pipe", "ignore"],
    });
    const [, ...familias] = (salida.split("Reopening DATAFILE.DAT", 1)[0] ?? "").split("Ped.");
    if (familias.length !== arboles.length) {
      throw new Error(`Ha mirado ${familias.length} de ${arboles.length} familias.`);
    }
    return familias.map((dicho) => !dicho.includes("Incompatibility"));
  } finally {
    rmSync(obra, { recursive: true, force: true });
  }
}

function escribirFamilia({ individuos }: ArbolGenealogico, familia: number): string[] {
  const numero = (id: string | null | undefined) => individuos.findIndex((uno) => uno.id === id) + 1;
  return individuos.map(({ id, padre, madre, sexo, afectado, noLoLleva }, i) => {
    const primerHijo = individuos.find((otro) => otro.padre === id || otro.madre === id)?.id;
    const hermano = individuos.slice(i + 1).find((otro) => padre !== null && otro.padre === padre)?.id;
    return [
      familia + 1,
      i + 1,
      numero(padre),
      numero(madre),
      numero(primerHijo),
      numero(hermano),
      numero(hermano),
      sexo === "M" ? 1 : 2,
      i === 0 ? 1 : 0,
      afectado ? 2 : 1,
      noLoLleva ? 2 : 1,
    ].join(" ");
  });
}

const TRADUCIR = `
import sys
from Bio.Seq import Seq
from Bio.SeqUtils import seq3
for linea in sys.stdin: print(seq3(str(Seq(linea.strip()).translate())))
`;

/** De tres en tres letras, y la parada como «Ter». */
function traducir(carpeta: string, secuencias: readonly string[]): string[][] {
  const salida = execFileSync("python3", ["-c", TRADUCIR], {
    encoding: "utf8",
    input: secuencias.join("\n"),
    env: { ...process.env, PYTHONPATH: join(carpeta, "usr/lib/python3/dist-packages") },
  });
  return salida
    .trim()
    .split("\n")
    .map((proteina) => proteina.match(/.{3}/g) ?? []);
}
