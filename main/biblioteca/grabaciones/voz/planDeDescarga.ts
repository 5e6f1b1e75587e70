import type { PedidoDeVoz } from "../../../../bridge/contrato/voz.ts";
import {
  type DescargasDeVoz,
  type FicheroFijado,
  VERSION_DEL_PROGRAMA_DE_VOZ,
} from "../../../../comun/sonido/descargasDeVoz.ts";
import { formatearPeso } from "../../../../comun/texto/numeros.ts";
import type { Pregunta } from "../../../anfitrion/index.ts";
import { MODELOS_DE_VOZ } from "./descargas.ts";

/** Lo que hace falta de más para descomprimir el programa. */
const SITIO_PARA_EL_PROGRAMA = 9_998_336;

interface FicheroPorBajar {
  readonly que: string;
  readonly fichero: FicheroFijado;
  /** Está en su carpeta y pesa lo que tiene que pesar: falta comprobar su huella. */
  readonly yaEsta: boolean;
}

interface PlanDeDescarga {
  readonly ficheros: readonly FicheroPorBajar[];
  readonly carpeta: string;
  readonly soloLocal: boolean;
  /** El programa que hay puesto ahora y se cambiaría por el que se baja. */
  readonly sustituye: string | null;
}

export const tituloDeModelo = (clave: string): string =>
  MODELOS_DE_VOZ.find((modelo) => modelo.clave === clave)!.titulo;

export function ficherosQueBajar(
  { programa, modelo }: PedidoDeVoz,
  ficheros: DescargasDeVoz,
  modeloBajado: boolean,
): FicheroPorBajar[] {
  const lista: FicheroPorBajar[] = [];
  if (programa) {
    const que = `El programa, whisper.cpp ${VERSION_DEL_PROGRAMA_DE_VOZ} para Windows`;
    lista.push({ que, fichero: ficheros.programa, yaEsta: false });
  }
  if (modelo) {
    const fichero = ficheros.modelos[modelo];
    lista.push({ que: `El modelo ${tituloDeModelo(modelo)} (${fichero.nombre})`, fichero, yaEsta: modeloBajado });
  }
  return lista;
}

const pesoPorBajar = ({ ficheros }: PlanDeDescarga) =>
  ficheros.reduce((suma, { fichero, yaEsta }) => suma + (yaEsta ? 0 : fichero.bytes), 0);

export const sitioQueHaceFalta = (plan: PlanDeDescarga, conPrograma: boolean): number =>
  pesoPorBajar(plan) + (conPrograma ? SITIO_PARA_EL_PROGRAMA : 0);

/** Qué se va a bajar, de dónde y adónde, para que el estudiante diga que sí antes de tocar la red. */
export function preguntaDeDescarga(plan: PlanDeDescarga): Pregunta {
  const peso = pesoPorBajar(plan);
  const total = formatearPeso(peso);
  const lineas = plan.ficheros.map(({ que, fichero, yaEsta }) => {
    const yaBajado = yaEsta ? " (ya está bajado: sólo se comprueba su huella)" : "";
    return `• ${que}: ${formatearPeso(fichero.bytes)}, de ${new URL(fichero.url).host}${yaBajado}.`;
  });
  const detalle = [
    ...lineas,
    "",
    `En total, ${total}. Se guarda en ${plan.carpeta}.`,
    ...(plan.sustituye ? [`Sustituye al programa que tienes puesto (${plan.sustituye}) si la prueba sale bien.`] : []),
    "Se pide cada fichero y nada más: no se manda nada tuyo. Cada uno se comprueba con su huella, y al final se prueba con una frase corta; sólo si la entiende se pone.",
    ...(plan.soloLocal
      ? [
          "Tienes puesto «Sólo local»: eso apaga la inteligencia en la nube, no esta descarga, y lo que instala funciona sin conexión.",
        ]
      : []),
  ];
  return {
    titulo: "Descargar la voz",
    mensaje: peso > 0 ? `Se van a bajar ${total} de internet.` : "Se va a comprobar lo que ya está bajado.",
    detalle: detalle.join("\n"),
    si: peso > 0 ? `Bajar ${total}` : "Comprobar y probar",
    no: "Ahora no",
  };
}
