import type { TeoriaDeLaLengua, TeoriaDelTiempo } from "../../../bridge/contrato/verbos.ts";
import { recordando } from "../../../comun/recordar.ts";
import { rotuloDeApartado } from "../../../comun/texto/apartados.ts";
import type { LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { tiemposDe } from "../../../comun/verbos/nombres.ts";
import { CAPITULOS_APARTE } from "./apartadoDeCadaTiempo.ts";
import { capitulo } from "./apartados.ts";
import { leyendaDeFuentes, sinColumnaDeFuente } from "./fuentes.ts";
import { temariosDeVerbos } from "./temarios.ts";
import { usosDelTemario } from "./usos.ts";

// Lo que no cita de dónde sale no se enseña.

const usosDe = recordando((lengua: LenguaDeVerbos) => usosDelTemario(lengua, temariosDeVerbos[lengua]));

export function teoriaDelTiempo(lengua: LenguaDeVerbos, tiempo: string): TeoriaDelTiempo {
  const definicion = tiemposDe(lengua).find(({ id }) => id === tiempo) ?? null;
  const uso = definicion && usosDe(lengua).get(tiempo);
  const citado = uso && uso.fuentes.length > 0 ? uso : null;
  return {
    lengua,
    tiempo,
    definicion,
    uso: citado && { ...citado, texto: sinColumnaDeFuente(citado.texto) },
    motivo: citado ? null : motivoSinUso(definicion !== null, uso !== undefined),
    leyenda: leyendaDeFuentes(temariosDeVerbos[lengua]),
  };
}

function motivoSinUso(existe: boolean, tieneApartado: boolean): string {
  if (!existe) return "Ese tiempo no existe en las tablas de esta lengua.";
  return tieneApartado
    ? "El temario tiene un apartado para este tiempo, pero no se ha enlazado: No lleva fuente. Sin fuente no se enseña."
    : "El temario no tiene un apartado propio para este tiempo.";
}

export function teoriaDeLaLengua(lengua: LenguaDeVerbos): TeoriaDeLaLengua {
  const temario = temariosDeVerbos[lengua];
  const { contrastes, interferencias } = CAPITULOS_APARTE[lengua];
  const [deContrastes, deInterferencias] = [capitulo(temario, contrastes), capitulo(temario, interferencias)];
  const conFuente = (apartados: TeoriaDeLaLengua["contrastes"]) =>
    apartados
      .filter(({ fuentes }) => fuentes.length > 0)
      .map((apartado) => ({ ...apartado, texto: sinColumnaDeFuente(apartado.texto) }));
  return {
    lengua,
    contrastes: conFuente(deContrastes),
    interferencias: conFuente(deInterferencias),
    sinFuente: [...deContrastes, ...deInterferencias]
      .filter(({ fuentes }) => fuentes.length === 0)
      .map(({ numero, titulo }) => rotuloDeApartado(numero, titulo)),
    leyenda: leyendaDeFuentes(temario),
  };
}
