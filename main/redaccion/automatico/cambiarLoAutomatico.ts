import { exigirEntero, exigirObjeto, exigirSiONo, exigirTexto, unoDe } from "../../../bridge/comprobadores.ts";
import type { CambioDeLoAutomatico } from "../../../bridge/contrato/ia.ts";
import { MODOS_AUTOMATICOS, type ModoAutomatico } from "../../../comun/modosAutomaticos.ts";
import { type Desde, desdeAhora, despertarCola } from "../../biblioteca/index.ts";
import { enTransaccionDeLaBase, escribirAjuste, escribirAjustes } from "../../datos/index.ts";
import { claveDeLaUltima, CLAVES, leerDesde, modoAutomatico, TOPE_MAXIMO, TOPE_MINIMO } from "./ajustesAutomaticos.ts";
import { mirarExamenesQueVienen } from "./antesDelExamen/preverSola.ts";
import { encenderNoche, noSaltarEstaNoche, saltarEstaNoche } from "./noche/ajustesDeLaNoche.ts";
import { olvidarParada } from "./parada.ts";

/** Cada cambio se guarda en cuanto se comprueba: uno que no vale no deshace el anterior. */
export function cambiarLoAutomatico(valor: CambioDeLoAutomatico): void {
  const cambio = exigirObjeto<CambioDeLoAutomatico>("Lo automático")(valor);
  if (cambio.modo !== undefined) {
    ponerModoAutomatico(unoDe(MODOS_AUTOMATICOS, "Ese modo no existe.")(exigirTexto(30, "Modo")(cambio.modo)));
  }
  if (cambio.topeDiarioCentimos !== undefined) {
    ponerTopeDelDia(exigirEntero(TOPE_MINIMO, TOPE_MAXIMO, "Tope del día")(cambio.topeDiarioCentimos));
  }
  if (cambio.noche !== undefined) {
    encenderNoche(exigirSiONo("El trabajo de noche se enciende o se apaga.")(cambio.noche));
  }
  if (cambio.previsionSola !== undefined) {
    const frase = "«Lo que va a caer» antes de cada examen se enciende o se apaga.";
    ponerPrevisionSola(exigirSiONo(frase)(cambio.previsionSola));
  }
  if (cambio.estaNocheNo !== undefined) {
    const saltar = exigirSiONo("«Esta noche no» se pone o se quita.")(cambio.estaNocheNo);
    if (saltar) saltarEstaNoche();
    else noSaltarEstaNoche();
  }
}

/** Al encenderlo empieza lo nuevo: lo que ya estaba no se toca, o se gastaría en ello sin que nadie lo pidiera. */
export function ponerModoAutomatico(modo: ModoAutomatico, momento = new Date()): void {
  enTransaccionDeLaBase(() => {
    const antes = modoAutomatico();
    if (modo === "no") {
      guardarDesde(CLAVES.desde, null);
      olvidarParada();
    } else if (antes === "no" || leerDesde(CLAVES.desde) === null) {
      guardarDesde(CLAVES.desde, desdeAhora("fuentes", momento));
    }

    if (modo !== "apuntes_y_preguntas") guardarDesde(CLAVES.desdePreguntas, null);
    else if (antes !== modo || leerDesde(CLAVES.desdePreguntas) === null) {
      guardarDesde(CLAVES.desdePreguntas, desdeAhora("apuntes", momento));
    }
    escribirAjuste(CLAVES.modo, modo);
  });
}

const guardarDesde = (clave: string, desde: Desde | null): void =>
  escribirAjustes([
    [clave, desde?.momento ?? ""],
    [claveDeLaUltima(clave), String(desde?.ultima ?? "")],
  ]);

function ponerTopeDelDia(centimos: number): void {
  escribirAjuste(CLAVES.tope, String(Math.round(centimos)));
  olvidarParada();
}

function ponerPrevisionSola(encendida: boolean): void {
  escribirAjuste(CLAVES.previsionSola, encendida ? "1" : "0");
  if (encendida && mirarExamenesQueVienen() > 0) despertarCola();
}
