import type { ClaveDeSeccion } from "../../comun/secciones.ts";
import { AlmacenDeBiblioteca, AlmacenDeNavegacion, AlmacenDelCurso, AlmacenDeSalida } from "../almacenes/index.ts";

/** Pulsar la sección en la que ya se está lleva de lo que haya abierto a su lista. */
const A_SU_LISTA: { readonly [S in ClaveDeSeccion]?: () => void } = {
  biblioteca() {
    AlmacenDeBiblioteca.getState().abrir(null);
    // Lo que no se ha podido leer está arriba del todo, y a quien viene a verlo puede pillarle más abajo.
    document.getElementById("contenido")?.scrollTo(0, 0);
  },
  estudios: () => AlmacenDelCurso.getState().abrirAsignatura(null),
  examinacion: () => AlmacenDeNavegacion.getState().ir("examinacion", { volver: true }),
};

/** Cambia de sección; si la de ahora tiene algo a medias, antes pregunta. */
export function irSinPerderNada(clave: ClaveDeSeccion): void {
  const { actual, ir } = AlmacenDeNavegacion.getState();
  const irse = clave === actual ? A_SU_LISTA[clave] : () => ir(clave);
  if (irse) AlmacenDeSalida.getState().antesDeSalir(irse);
}
