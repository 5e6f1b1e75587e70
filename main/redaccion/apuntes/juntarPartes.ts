import type { DatosDeApunte } from "../../../bridge/contrato/apuntes.ts";
import { LARGO_MAXIMO_DE_UN_APUNTE } from "../../../comun/material/limites.ts";
import { DATOS_DE_APUNTE_VACIOS } from "../../biblioteca/index.ts";
import type { ParteDeApuntes } from "./leerParteDeApuntes.ts";

export interface ApunteJunto {
  readonly titulo: string;
  readonly contenido_md: string;
  readonly datos: DatosDeApunte;
}

/** Sitio para lo que el estudiante añada a mano. */
const LARGO_JUNTO = LARGO_MAXIMO_DE_UN_APUNTE - 1000;
const ENTRE_APARTADOS = "\n\n";

/**
 * Los apuntes de un material que fue por partes: el principal y, si no cabe todo en él, sus continuaciones. `escritas`
 * son las primeras de `titulos`; las demás se quedaron sin apuntes, y el último apartado lo dice.
 */
export function juntarPartes(
  tituloDelMaterial: string,
  titulos: readonly string[],
  escritas: readonly ParteDeApuntes[],
): [ApunteJunto, ...ApunteJunto[]] {
  const unica = titulos.length === 1 ? escritas[0] : undefined;
  if (unica) return [{ titulo: unica.titulo, contenido_md: unica.apuntesMd, datos: juntarDatos(escritas) }];

  const apartados = escritas.map(({ apuntesMd }, i) => `# ${titulos[i]}\n\n${apuntesMd}`);
  const faltan = titulos.slice(escritas.length);
  if (faltan.length > 0) apartados.push(loQueFalta(faltan));
  const titulo = tituloDelMaterial.trim() || "Apuntes";
  const partes = titulos.map((suyo, i) => ({ titulo: suyo, con_apuntes: i < escritas.length }));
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

const loQueFalta = (titulos: readonly string[]) =>
  [
    "# Lo que falta",
    "Estas partes del fichero se han quedado sin apuntes porque su llamada falló. Rehacer los apuntes vuelve a pedir todas las partes, y lo que cuesta se enseña antes.",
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
    glosario: [...glosario.values()],
    destacados: partes.flatMap(({ destacados }) => destacados),
    dudas: partes.flatMap(({ dudas }) => dudas),
    resumen: partes.flatMap(({ resumen }) => resumen || []).join(" "),
    recorte: null,
  };
}
