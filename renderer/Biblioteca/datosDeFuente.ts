import type { FilaDeFuente } from "../../bridge/contrato/fuentes.ts";
import { formatearMarcaDeTiempo } from "../../comun/tiempo/fechas.ts";
import { tiposDeFuente } from "../../comun/material/materiales.ts";
import { formatearTamano } from "../../comun/texto/numeros.ts";
import type { NombreDeIcono, Tono } from "../kit/index.ts";

export const nombreDeTipo = (tipo: string) => tiposDeFuente.find(({ valor }) => valor === tipo)?.titulo ?? tipo;

const iconosDeTipo: Readonly<Record<string, NombreDeIcono>> = {
  md: "temario",
  texto: "temario",
  foto: "hoja",
  audio: "orvela",
  plaud: "orvela",
};
export const iconoDeTipo = (tipo: string): NombreDeIcono => iconosDeTipo[tipo] ?? "biblioteca";

/** El día de la clase o del documento y, si no se sabe, el día en que entró. */
export const fechaDeFuente = ({ fecha_material, creado_en }: Pick<FilaDeFuente, "fecha_material" | "creado_en">) =>
  formatearMarcaDeTiempo(fecha_material ?? creado_en);

export const decirTamano = (bytes: number) =>
  bytes < 1024 ** 2 ? `${Math.max(1, Math.round(bytes / 1024))} kB` : formatearTamano(bytes);

interface EstadoQueSeDice {
  readonly tono: Tono;
  readonly titulo: string;
}

const ESTADOS_QUE_SE_DICEN: Readonly<Partial<Record<FilaDeFuente["estado"], EstadoQueSeDice>>> = {
  nueva: { tono: "neutro", titulo: "En espera" },
  procesando: { tono: "accion", titulo: "Leyéndose" },
  error: { tono: "error", titulo: "No se ha podido leer" },
};

/** Lo que hay que decir de cómo va su lectura. De un tipo que ORVELA guarda pero no lee, nada: esperaría para siempre. */
export const decirEstado = ({ estado, tipo }: Pick<FilaDeFuente, "estado" | "tipo">): EstadoQueSeDice | undefined =>
  estado === "nueva" && tipo === "otro" ? undefined : ESTADOS_QUE_SE_DICEN[estado];
