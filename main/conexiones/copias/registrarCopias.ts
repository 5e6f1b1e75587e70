import { copias } from "../../../bridge/contrato/copias.ts";
import { registrarCanal } from "../../nucleo/index.ts";
import { comprobarFrase, hayFraseDeLaCopia, ponerFraseDeLaCopia, quitarFrase } from "./fraseDeLaCopia.ts";

export function registrarCopias(): void {
  registrarCanal(copias.cifrado, () => ({ cifrada: hayFraseDeLaCopia() }));
  registrarCanal(copias.ponerFrase, (_emisor, nueva, actual) => ponerFraseDeLaCopia(nueva, actual));
  registrarCanal(copias.quitarFrase, (_emisor, actual) => quitarFrase(actual));
  registrarCanal(copias.comprobarFrase, (_emisor, frase) => (frase === null ? false : comprobarFrase(frase)));
}
