export {
  comprobarAlArrancar,
  instalarAlSalir,
  registrarActualizaciones,
} from "./actualizaciones/registrarActualizaciones.ts";
export { apuntarPagina, avisarATodas, guardarLoPendiente } from "./avisos.ts";
export { alBloquear, bloquearApp } from "./bloqueo/bloqueo.ts";
export { devolverBorradores, recargarBloqueada } from "./bloqueo/borradores.ts";
export { alSonarUnaClase } from "./bloqueo/claseSonando.ts";
export { estaBloqueada, iniciarBloqueo } from "./bloqueo/estado.ts";
export { calcularHuella, calcularHuellaDePin, comprobarHuella, compararSeguro } from "./bloqueo/huellas.ts";
export { vigilarInactividad } from "./bloqueo/inactividad.ts";
export { crearLimitadorDeIntentos, type LimitadorDeIntentos } from "./bloqueo/limitador.ts";
export { apuntarSonido } from "./bloqueo/sonido.ts";
export { atenderPeticion, registrarCanal } from "./canales.ts";
export { cargarFoto, codificarFoto, EXTENSIONES_DE_FOTO } from "./fotos/cargarFoto.ts";
export { fotoDePerfil, fotoDePortada } from "./fotos/fotoGuardada.ts";
export { registrarPerfilYPortada } from "./fotos/registrarPerfilYPortada.ts";
export { controlDeMusica, registrarMusica } from "./musica/registrarMusica.ts";
export { ejecutarPrograma, type Resultado as ResultadoDePrograma } from "./plataforma/ejecutarPrograma.ts";
export type { PerfilDePlataforma, ProgramaDeVoz } from "./plataforma/perfil.ts";
export { plataforma } from "./plataforma/plataforma.ts";
export { registrarNucleo } from "./registrarNucleo.ts";
export { atenderMensaje } from "./ventana.ts";
