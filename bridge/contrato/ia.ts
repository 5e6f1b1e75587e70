import { aviso, porConstruir } from "../canal.ts";

/** Una petición ha ido al modelo barato porque el tope del mes está cerca. */
export interface AvisoDeDegradado {
  /** La función de la inteligencia que lo ha pedido. */
  readonly funcion: string;
  readonly nombre: string;
  readonly modelo: string;
  readonly enVezDe: string;
  readonly gastadoCentimos: number;
  readonly topeCentimos: number;
  readonly frase: string;
}

export interface TrozoDeRespuesta {
  readonly peticionId: string;
  /** Una petición puede llamar varias veces al modelo; cada llamada empieza un texto nuevo. */
  readonly llamada: number;
  readonly texto: string;
}

export interface ProveedoresDeIa {
  readonly cual: string;
  readonly lista: readonly { readonly clave: string; readonly nombre: string }[];
}

export const ia = {
  hayClave: porConstruir("ia:hay-clave"),
  guardarClave: porConstruir("ia:guardar-clave"),
  olvidarClave: porConstruir("ia:olvidar-clave"),
  proveedores: porConstruir<() => ProveedoresDeIa>("ia:proveedores"),
  ponerProveedor: porConstruir("ia:poner-proveedor"),
  guardarClaveDe: porConstruir("ia:guardar-clave-de"),
  olvidarClaveDe: porConstruir("ia:olvidar-clave-de"),
  modelosDisponibles: porConstruir("ia:modelos-disponibles"),
  ponerModelo: porConstruir("ia:poner-modelo"),
  probar: porConstruir("ia:probar"),
  gasto: porConstruir("ia:gasto"),
  ponerTope: porConstruir("ia:poner-tope"),
  rutas: porConstruir("ia:rutas"),
  ponerRuta: porConstruir("ia:poner-ruta"),
  soloLocal: porConstruir("ia:solo-local"),
  ponerSoloLocal: porConstruir("ia:poner-solo-local"),
  automatico: porConstruir("ia:automatico"),
  ponerAutomatico: porConstruir("ia:poner-automatico"),
  ponerApagada: porConstruir("ia:poner-apagada"),
  estadoDeFuncion: porConstruir("ia:estado-de-funcion"),
  modos: porConstruir("ia:modos"),
  aplicarModo: porConstruir("ia:aplicar-modo"),
  deshacerModo: porConstruir("ia:deshacer-modo"),
  cancelar: porConstruir("ia:cancelar"),
  /** Los que no encontraron ventana; se dan una sola vez. */
  degradadosPendientes: porConstruir<() => AvisoDeDegradado[]>("ia:degradados-pendientes"),
  alTrozo: aviso<TrozoDeRespuesta>("ia:trozo"),
  alDegradar: aviso<AvisoDeDegradado>("ia:degradado"),
};
