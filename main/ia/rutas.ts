import {
  type CambioDeRuta,
  exigirFuncionIa,
  type FilaDeRuta,
  type ProveedorIa,
  type RutaIa,
} from "../../bridge/contrato/ia.ts";
import { exigirObjeto, leerTextoOpcional } from "../../bridge/comprobadores.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { type FuncionIa, FUNCIONES_IA, nombreDeFuncion } from "../../comun/inteligencia/funciones.ts";
import { ESFUERZOS_IA, NIVELES_IA } from "../../comun/inteligencia/niveles.ts";
import { exigirQueNoSeaElEjemplo } from "../cursos/index.ts";
import { escribirAjuste, leerAjuste, leerAjustes } from "../datos/index.ts";
import { FICHAS_DE_FUNCIONES, NO_SE_APAGAN } from "./funciones.ts";
import { capacidadesDelModelo, explicarEsfuerzo, modeloDe } from "./modelos.ts";
import { proveedorActual } from "./proveedores.ts";

export const ajusteDeNivel = (funcion: FuncionIa) => `ia.nivel.${funcion}`;
export const ajusteDeEsfuerzo = (funcion: FuncionIa) => `ia.esfuerzo.${funcion}`;
const ajusteDeApagada = (funcion: FuncionIa) => `ia.apagada.${funcion}`;

const leerUnoDe = <T extends string>(valores: readonly T[], ajuste: string): T | undefined => {
  const guardado = leerAjuste(ajuste);
  return valores.find((valor) => valor === guardado);
};

/** Con qué modelo y cuánto esfuerzo se hace, sin contar con el tope del mes. */
export function modeloDeLaFuncion(funcion: FuncionIa, proveedor: ProveedorIa = proveedorActual()): RutaIa {
  const deFabrica = FICHAS_DE_FUNCIONES[funcion];
  const nivel = leerUnoDe(NIVELES_IA, ajusteDeNivel(funcion)) ?? deFabrica.nivel;
  const esfuerzo = leerUnoDe(ESFUERZOS_IA, ajusteDeEsfuerzo(funcion)) ?? deFabrica.esfuerzo;
  return { modelo: modeloDe(proveedor, nivel), nivel, esfuerzo };
}

const estaApagada = (funcion: FuncionIa, guardado: string | null | undefined) =>
  NO_SE_APAGAN[funcion] === undefined && guardado === "1";

export const funcionApagada = (funcion: FuncionIa): boolean =>
  estaApagada(funcion, leerAjuste(ajusteDeApagada(funcion)));

export function funcionesApagadas(): ReadonlySet<FuncionIa> {
  const guardados = leerAjustes(FUNCIONES_IA.map(ajusteDeApagada));
  return new Set(FUNCIONES_IA.filter((funcion) => estaApagada(funcion, guardados.get(ajusteDeApagada(funcion)))));
}

export function apagarFuncion(funcion: FuncionIa, apagada: boolean): void {
  const porque = NO_SE_APAGAN[funcion];
  if (apagada && porque) throw new ErrorDeUso(porque);
  escribirAjuste(ajusteDeApagada(funcion), apagada ? "1" : "0");
}

export const textoDeFuncionApagada = (funcion: FuncionIa): string =>
  `«${nombreDeFuncion(funcion)}» está apagada en Ajustes → Inteligencia, así que no se llama a ninguna inteligencia. Se enciende allí mismo.`;

/** Antes de empezar algo que llama a varias funciones: la primera es la que ha pedido el estudiante. */
export function exigirFuncionesEncendidas(pedida: FuncionIa, ...tambien: FuncionIa[]): void {
  exigirQueNoSeaElEjemplo();
  if (funcionApagada(pedida)) throw new ErrorDeUso(textoDeFuncionApagada(pedida));
  const apagada = tambien.find(funcionApagada);
  if (!apagada) return;
  throw new ErrorDeUso(
    `«${nombreDeFuncion(pedida)}» necesita «${nombreDeFuncion(apagada)}», que está apagada en Ajustes → Inteligencia, ` +
      "así que no se ha llamado a ninguna inteligencia. Enciéndela allí para poder hacerlo.",
  );
}

export function tablaDeRutas(): FilaDeRuta[] {
  const proveedor = proveedorActual();
  return FUNCIONES_IA.map((funcion) => {
    const { nivel, esfuerzo, porque, queSale } = FICHAS_DE_FUNCIONES[funcion];
    const ahora = modeloDeLaFuncion(funcion, proveedor);
    return {
      funcion,
      porque,
      deFabrica: { nivel, esfuerzo },
      ahora,
      admiteEsfuerzo: capacidadesDelModelo(proveedor, ahora.modelo).esfuerzo,
      apagada: funcionApagada(funcion),
      noSeApagaPorque: NO_SE_APAGAN[funcion] ?? null,
      pensamiento: explicarEsfuerzo(proveedor, ahora.modelo),
      queSale,
    };
  });
}

/** Cada cambio se guarda en cuanto se comprueba: uno que no vale no deshace el anterior. */
export function cambiarRuta(valor: CambioDeRuta): void {
  const cambio = exigirObjeto<CambioDeRuta>("Ruta")(valor);
  const funcion = exigirFuncionIa(cambio.funcion);
  if ("nivel" in cambio) {
    const nivel = leerTextoOpcional(20, "Nivel")(cambio.nivel);
    exigirQueExista(NIVELES_IA, nivel, "Ese nivel no existe.");
    escribirAjuste(ajusteDeNivel(funcion), nivel ?? "");
  }
  if ("esfuerzo" in cambio) {
    const esfuerzo = leerTextoOpcional(10, "Esfuerzo")(cambio.esfuerzo);
    exigirQueExista(ESFUERZOS_IA, esfuerzo, "Ese esfuerzo no existe.");
    escribirAjuste(ajusteDeEsfuerzo(funcion), esfuerzo ?? "");
  }
}

function exigirQueExista(valores: readonly string[], elegido: string | null, frase: string): void {
  if (elegido !== null && !valores.includes(elegido)) throw new ErrorDeUso(frase);
}
