// Lo que las secciones toman del marco. Sus páginas se enchufan en secciones/paginas.ts.
export { abrirCita } from "./abrirCita.ts";
export { ApartadoDelPanel } from "./ApartadoDelPanel.tsx";
export { avisoDelDiarioSinModelo } from "./avisoDelDiarioSinModelo.ts";
export { BotonDeVolver, CabeceraConVuelta } from "./CabeceraConVuelta.tsx";
export { CursosSinLeer } from "./CursosSinLeer.tsx";
export { esEditable } from "./esEditable.ts";
export { leerColorDelTema } from "./leerColorDelTema.ts";
export { rotularAtajo } from "./rotularAtajo.ts";
export * from "./rotulos.ts";
export { iconosDeSeccion } from "./secciones/iconosDeSeccion.ts";
export { usarArrastreDeFicheros } from "./soltar/usarArrastreDeFicheros.ts";
export { TituloConDatos } from "./TituloConDatos.tsx";
export { type ContextoDePantalla, SeguidorDeContexto } from "./usarContextoDePantalla.ts";
