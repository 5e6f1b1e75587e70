import type { DatosDeApunte } from "../../../bridge/contrato/apuntes.ts";
import { LARGO_MAXIMO_DE_UN_APUNTE } from "../../../comun/material/limites.ts";
import { DATOS_DE_APUNTE_VACIOS } from "../../biblioteca/index.ts";
import type { ParteDeApuntes } from "./leerParteDeApuntes.ts";
import { type Obra, titulosDe, titulosQueFaltan } from "./obra.ts";

export interface ApunteJunto {
  readonly titulo: string;
  readonly contenido_md: string;
  readonly datos: DatosDeApunte;
}

/** Sitio para lo que el estudiante añada a mano. */
const LARGO_JUNTO = LARGO_MAXIMO_DE_UN_APUNTE - 1000;
const ENTRE_APARTADOS = "\n\n";

/**
 * Los apuntes de un material: el principal y, si no cabe todo en él, sus continuaciones. De las partes que todavía no tienen
 * lo dice el último apartado; las que no traían nada que estudiar, como un índice, no salen.
 */
export function juntarPartes(tituloDelMaterial: string, obra: Obra): [ApunteJunto, ...ApunteJunto[]] {
  const { tramos } = obra;
  const escritas = tramos.flatMap(({ escrita }) => escrita?.apuntes ?? []);
  const unica = tramos.length === 1 ? escritas[0] : undefined;
  if (unica) {
    const datos = { ...juntarDatos(escritas), resumen: unica.resumen };
    return [{ titulo: unica.titulo, contenido_md: unica.apuntesMd, datos }];
  }

  const titulos = titulosDe(obra);
  const partes = tramos.map(({ escrita }, i) => ({ titulo: titulos[i]!, con_apuntes: escrita !== null }));
  const apartados = tramos.flatMap(({ escrita }, i) =>
    escrita?.apuntes.apuntesMd ? [escribirApartado(titulos[i]!, escrita.apuntes)] : [],
  );
  const faltan = titulosQueFaltan(obra);
  if (faltan.length > 0) apartados.push(decirLoQueFalta(faltan));
  const titulo = tituloDelMaterial.trim() || "Apuntes";
  const [principal, ...continuaciones] = repartirEnApuntes(apartados);
  return [
    { titulo: titulo.slice(0, 140), contenido_md: principal!, datos: { ...juntarDatos(escritas), partes } },
    ...continuaciones.map((contenido_md, i) => ({
      titulo: `${titulo} (continuación ${i + 1})`.slice(0, 140),
      contenido_md,
      datos: { ...DATOS_DE_APUNTE_VACIOS, continuacion: i + 1 },
    })),
  ];
}

/** Cada resumen va con su parte: todos juntos al principio taparían los apuntes. */
const escribirApartado = (titulo: string, { resumen, apuntesMd }: ParteDeApuntes) =>
  [`# ${titulo}`, ...(resumen ? [resumen.replace(/^/gm, "> ")] : []), apuntesMd].join("\n\n");

const decirLoQueFalta = (titulos: readonly string[]) =>
  [
    "# Lo que falta",
    "Estas partes del fichero todavía no tienen apuntes. Se pueden pedir sólo ellas, y lo que cuestan se dice antes.",
    titulos.map((titulo) => `- ${titulo}`).join("\n"),
  ].join("\n\n");

/** Un apartado no se corta nunca: el que no cabe empieza otro apunte. */
function repartirEnApuntes(apartados: readonly string[]): string[] {
  const apuntes: string[] = [];
  for (const apartado of apartados) {
    const ultimo = apuntes.at(-1);
    const junto = ultimo === undefined ? apartado : ultimo + ENTRE_APARTADOS + apartado;
    if (ultimo !== undefined && junto.length <= LARGO_JUNTO) apuntes[apuntes.length - 1] = junto;
    else apuntes.push(apartado);
  }
  return apuntes;
}

function juntarDatos(partes: readonly ParteDeApuntes[]): DatosDeApunte {
  const glosario = new Map<string, ParteDeApuntes["glosario"][number]>();
  for (const entrada of partes.flatMap((parte) => parte.glosario)) {
    const clave = entrada.termino.toLowerCase();
    if (!glosario.has(clave)) glosario.set(clave, entrada);
  }
  return {
    ...DATOS_DE_APUNTE_VACIOS,
    glosario: [...glosario.values()],
    destacados: partes.flatMap(({ destacados }) => destacados),
    dudas: partes.flatMap(({ dudas }) => dudas),
  };
}
