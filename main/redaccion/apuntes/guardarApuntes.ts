import type { Apunte } from "../../../bridge/contrato/apuntes.ts";
import {
  type ApunteNuevo,
  continuacionesVigentes,
  crearApunte,
  elResumenDeAhora,
  type Fuente,
  jubilarApunte,
  loQueSeQuedoAMedias,
  obtenerApunte,
  otrasVigentesDeLaCadena,
  seguirApunte,
  sitioDeFuente,
} from "../../biblioteca/index.ts";
import { crearNotaSuelta, type DatosDeNota } from "../../cursos/index.ts";
import { enTransaccionDeLaBase } from "../../datos/index.ts";
import { exigirQueSiga } from "../mientrasTanto.ts";
import { apuntarQueSeEscriben } from "./interrumpidos.ts";
import { type ApunteJunto, juntarPartes } from "./juntarPartes.ts";
import { hayAlgoQueLeer, loQueFalta, type Obra, parteHecha, retomarObra } from "./obra.ts";

type ApunteQueSeSigue = Pick<Apunte, "id" | "creado_en">;

/** Los apuntes que se están escribiendo, con la fila en la que se guardan desde la primera parte. */
export interface EnCurso {
  readonly obra: Obra;
  readonly apunte: ApunteQueSeSigue | null;
}

/** Los últimos de un material que se quedaron sin alguna parte; nada si están enteros o su texto ya es otro. */
export function obraAMedias(fuente: number, texto: string): Obra | null {
  const { apunte } = elResumenDeAhora(fuente);
  return apunte && retomarObra(loQueSeQuedoAMedias(apunte.id), texto);
}

export const exigirFichero = (fuente: Fuente, hayAlgoGuardado = false) =>
  exigirQueSiga(
    sitioDeFuente(fuente),
    "El fichero",
    "se escribían los apuntes",
    hayAlgoGuardado ? "Lo que ya estaba escrito se queda guardado." : undefined,
  );

interface ParaGuardar {
  readonly avisos: readonly DatosDeNota[];
  readonly sola: boolean;
  /** De momento no se va a pedir nada más. */
  readonly haAcabado: boolean;
}

/**
 * Se llama con cada parte que llega. Lo que ha editado el estudiante se queda como está, y lo nuevo va al lado. Los apuntes
 * de antes siguen a la vista mientras tengan más que éstos.
 */
export function guardarApuntes(
  fuente: Fuente,
  { obra, apunte }: EnCurso,
  { avisos, sola, haAcabado }: ParaGuardar,
): ApunteQueSeSigue {
  return enTransaccionDeLaBase(() => {
    const sitio = exigirFichero(fuente, apunte !== null);
    const falta = loQueFalta(obra).length > 0;
    const [principal, ...continuaciones] = juntarPartes(fuente.titulo || fuente.nombre_original || "", obra);
    const datos = falta ? { ...principal.datos, a_medias: obra } : principal.datos;
    const modelo = nombrarModelos(obra);
    const comun = { ...sitio, fuente_id: fuente.id, tipo: "resumen", modelo, hecho_solo: sola } as const;
    for (const aviso of avisos) crearNotaSuelta({ ...aviso, ...sitio });

    const sigue = apunte !== null && seguirApunte(apunte, { ...principal, datos, modelo });
    const guardado = sigue ? apunte : crearAlLado({ ...comun, ...principal, datos });
    if (hayAlgoQueLeer(obra)) retirarElAnterior(guardado.id, parteHecha(obra));
    if (haAcabado) {
      const nuevas = ponerContinuaciones(fuente.id, continuaciones, comun);
      // Si falta alguna parte, lo de antes puede ser lo único que hay de ella.
      if (!falta) retirarLoDeAntes(fuente.id, [guardado.id, ...nuevas]);
    } else if (!sola) apuntarQueSeEscriben(guardado.id); // los que se hacen solos también se terminan solos
    return { id: guardado.id, creado_en: guardado.creado_en };
  });
}

/** El de antes no se retira todavía: puede tener más partes. Y el que ha editado el estudiante no se retira nunca. */
function crearAlLado(nuevo: ApunteNuevo & { readonly fuente_id: number }): Apunte {
  const { apunte: deAntes, esSuyo } = elResumenDeAhora(nuevo.fuente_id);
  const anterior_id = esSuyo ? null : (deAntes?.id ?? null);
  return obtenerApunte(crearApunte({ ...nuevo, anterior_id, con_la_anterior: true }))!;
}

const continuacionesDeAntes = (fuente: number) => continuacionesVigentes(fuente).filter(({ suya }) => !suya);

/** Cada una sustituye a la del mismo número. */
function ponerContinuaciones(
  fuente: number,
  continuaciones: readonly ApunteJunto[],
  comun: Omit<ApunteNuevo, keyof ApunteJunto>,
): number[] {
  const deAntes = continuacionesDeAntes(fuente);
  return continuaciones.map((continuacion, i) => {
    const anterior_id = deAntes.find(({ numero }) => numero === i + 1)?.id ?? null;
    return crearApunte({ ...comun, ...continuacion, anterior_id });
  });
}

function retirarLoDeAntes(fuente: number, losDeAhora: readonly number[]): void {
  const sobran = continuacionesDeAntes(fuente).filter(({ id }) => !losDeAhora.includes(id));
  for (const { id } of [...sobran, ...losDeAhora.flatMap(otrasVigentesDeLaCadena)]) retirar(id);
}

/** Al llegar al tope del mes, lo que falta lo escribe otro. */
const nombrarModelos = ({ tramos }: Obra): string =>
  [...new Set(tramos.flatMap(({ escrita }) => escrita?.modelo ?? []))].join(" y ");

function retirar(apunte: number): void {
  if (!obtenerApunte(apunte)?.editado_a_mano) jubilarApunte(apunte);
}

function retirarElAnterior(apunte: number, hecha: number): void {
  const anterior = obtenerApunte(apunte)!.apunte_anterior_id;
  if (anterior !== null && cuantoTiene(anterior) <= hecha) retirar(anterior);
}

/** De 0 a 1. Los que no fueron por partes están enteros. */
function cuantoTiene(apunte: number): number {
  const partes = obtenerApunte(apunte)?.datos.partes ?? [];
  return partes.length === 0 ? 1 : partes.filter(({ con_apuntes }) => con_apuntes).length / partes.length;
}

/** Los de antes siguen a la vista, al lado de éstos, porque tienen más partes. */
export const siguenLosDeAntes = (apunte: number): boolean =>
  otrasVigentesDeLaCadena(apunte).some(({ esAnterior }) => esAnterior);
