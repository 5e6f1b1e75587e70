import type {
  AsignaturaDelTraspaso,
  PreviaDelTraspaso,
  TarjetasDelTraspaso,
} from "../../../bridge/contrato/traspaso.ts";
import { contar, enumerar } from "../../../comun/texto/textos.ts";
import { contarLoPorVenir } from "../loPorVenir.ts";

const rotulosDeDestino: Readonly<Record<AsignaturaDelTraspaso["destino"]["como"], string>> = {
  nueva: "asignatura nueva",
  traida_antes: "a la que ya trajiste",
  mismo_nombre: "a la que ya tiene ese nombre",
};

export function describirTraspaso({ destino, asignaturas, temas, tarjetas }: PreviaDelTraspaso): string {
  const adonde = destino.nuevo
    ? `Se crea el curso ${destino.nombre} y pasa a ser el activo.`
    : `Todo va a ${destino.nombre}.`;
  if (asignaturas.length === 0) return `${adonde} Ninguna asignatura.`;
  const cuantas = contar(asignaturas.length, "asignatura", "asignaturas");
  return `${adonde} ${cuantas}, ${contar(temas, "tema nuevo", "temas nuevos")} y ${contar(tarjetas, "tarjeta", "tarjetas")}.`;
}

export function decirDestino({ nombre, destino }: AsignaturaDelTraspaso): string {
  const otroNombre = destino.como !== "nueva" && destino.nombre !== nombre;
  return `→ ${rotulosDeDestino[destino.como]}${otroNombre ? ` (${destino.nombre})` : ""}`;
}

export const describirLoQueLlega = ({ temas, profesor, tarjetas }: AsignaturaDelTraspaso): string =>
  [decirTemas(temas), profesor && `Profesor: ${profesor}.`, describirTarjetas(tarjetas)].filter(Boolean).join(" ");

/** Nada si el curso no tiene ninguna suelta. */
export function describirSueltas({ tarjetasSinAsignatura: sueltas }: PreviaDelTraspaso): string | null {
  const hay = sueltas.traer + sueltas.yaTraidas + sueltas.sinEstrenarFuera > 0;
  return hay ? describirTarjetas(sueltas) : null;
}

/** Nada si no queda nada por venir. */
export function describirLoQueSeMuda({ porVenir }: PreviaDelTraspaso): string | null {
  const partes = contarLoPorVenir(porVenir);
  return partes.length > 0 ? `${enumerar(partes)}.` : null;
}

const describirTarjetas = (tarjetas: TarjetasDelTraspaso): string =>
  [
    decirTarjetas(tarjetas),
    decirCuantas(tarjetas.yaTraidas, "Una ya se trajo antes y no se repite.", "ya se trajeron antes y no se repiten."),
    decirCuantas(
      tarjetas.sinEstrenarFuera,
      "Una sin estrenar se queda en el Histórico.",
      "sin estrenar se quedan en el Histórico.",
    ),
  ]
    .filter(Boolean)
    .join(" ");

function decirTemas({ nuevos, yaEstan }: AsignaturaDelTraspaso["temas"]): string {
  if (nuevos + yaEstan === 0) return "Sin temario.";
  const cuantos = contar(nuevos, "tema nuevo", "temas nuevos");
  return yaEstan > 0 ? `${cuantos}, ${yaEstan} ya ${yaEstan === 1 ? "estaba" : "estaban"}.` : `${cuantos}.`;
}

function decirTarjetas({ traer, maduras, jovenes, nuevas }: AsignaturaDelTraspaso["tarjetas"]): string {
  if (traer === 0) return "Ninguna tarjeta.";
  const reparto = `${contar(maduras, "madura", "maduras")}, ${jovenes} en camino`;
  return `${contar(traer, "tarjeta", "tarjetas")}: ${reparto}${nuevas > 0 ? ` y ${nuevas} sin estrenar` : ""}.`;
}

const decirCuantas = (cuantas: number, una: string, varias: string): string | false =>
  cuantas > 0 && (cuantas === 1 ? una : `${cuantas} ${varias}`);
