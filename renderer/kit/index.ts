// Con qué se dibuja todo: botones, campos, diálogos, iconos, avisos y colores.
export { TituloConAyuda } from "./ayuda/TituloConAyuda.tsx";
export { Dialogo, type PropsDeDialogo } from "./dialogos/Dialogo.tsx";
export { DialogoDeBorrar } from "./dialogos/DialogoDeBorrar.tsx";
export { devolverFoco, enfocar, retenerElTabulador } from "./capas/foco.ts";
export { elFocoSeHaPerdido, vigilarElFoco } from "./capas/focoPerdido.ts";
export { PanelFlotante, type PropsDePanelFlotante } from "./capas/PanelFlotante.tsx";
export {
  abrirCapa,
  cerrarCapa,
  cerrarDialogos,
  esLaDeArriba,
  hayAlgoEncima,
  type Manija,
} from "./capas/pilaDeCapas.ts";
export { AnilloDeProgreso } from "./controles/AnilloDeProgreso.tsx";
export { BotonDeCerrar } from "./controles/BotonDeCerrar.tsx";
export { BarraDeProgreso } from "./controles/BarraDeProgreso.tsx";
export { Boton, type PropsDeBoton } from "./controles/Boton.tsx";
export { CampoDeNumero } from "./controles/CampoDeNumero.tsx";
export { CampoDeSeleccion, type Opcion } from "./controles/CampoDeSeleccion.tsx";
export { CampoDeTexto } from "./controles/CampoDeTexto.tsx";
export { CuadroDeTexto } from "./controles/CuadroDeTexto.tsx";
export { valeLoEscrito } from "./controles/valeLoEscrito.ts";
export { Cifra } from "./controles/Cifra.tsx";
export { Cifras } from "./controles/Cifras.tsx";
export { resolverColorDeAsignatura } from "./controles/colorDeAsignatura.ts";
export { Esqueleto } from "./controles/Esqueleto.tsx";
export { FalloAlLeer } from "./losas/FalloAlLeer.tsx";
export { GraficaDeNotas } from "./controles/GraficaDeNotas.tsx";
export { Insignia, type Tono } from "./controles/Insignia.tsx";
export { Interruptor } from "./controles/Interruptor.tsx";
export { AnclaSenalada, Losa } from "./losas/Losa.tsx";
export { Pastillas } from "./controles/Pastillas.tsx";
export { type Pestana, Pestanas } from "./controles/Pestanas.tsx";
export { PuntoDeColor } from "./controles/PuntoDeColor.tsx";
export { TarjetaDeOpcion } from "./controles/TarjetaDeOpcion.tsx";
export { Vacio } from "./losas/Vacio.tsx";
export { CONJUNTO_DE_ICONOS, type NombreDeIcono } from "./iconos/conjuntoDeIconos.ts";
export { Icono } from "./iconos/Icono.tsx";
export { Trazo } from "./iconos/Trazo.tsx";
export { destinoDeFlecha } from "./destinoDeFlecha.ts";
export { noPulsarDosVeces } from "./teclaApretada.ts";
export { unir } from "./unir.ts";
export { usarPresencia } from "./usarPresencia.ts";
export { Fallo } from "./avisos/Fallo.tsx";
export { PilaDeAvisos } from "./avisos/PilaDeAvisos.tsx";
export { type AjustesDeMusica, AlmacenDelAspecto } from "./aspecto/almacenDelAspecto.ts";
export * from "./aspecto/ambientes.ts";
export { BotonClaroOscuro } from "./controles/BotonClaroOscuro.tsx";
export * from "./aspecto/encuadre.ts";
export { MuestraDeTema } from "./aspecto/MuestraDeTema.tsx";
export { traerLetras } from "./aspecto/raiz.ts";
export { usarBrillo } from "./aspecto/usarBrillo.ts";
export * from "./aspecto/valoresDeAspecto.ts";
export { EstadoDeCarga } from "./controles/EstadoDeCarga.tsx";
export { AlEsperar, type Lectura, usarCarga, usarEspera, usarLectura } from "./controles/usarCarga.ts";
export { Creditos, PieDeCreditos } from "./marca/Creditos.tsx";
export { Emblema, NombreDeMarca } from "./marca/Logotipo.tsx";
export { EsferaDeReloj } from "./reloj/EsferaDeReloj.tsx";
export { SelectorDeReloj } from "./reloj/SelectorDeReloj.tsx";
export { usarConsultaDeMedios } from "./usarConsultaDeMedios.ts";
