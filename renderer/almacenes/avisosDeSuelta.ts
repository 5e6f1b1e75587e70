import type { ResultadoDeSoltar } from "../../bridge/contrato/fuentes.ts";
import {
  type SitioDeLoNuevo,
  textoDeRechazados,
  textoTrasAnadir,
  textoTrasSoltarSinCurso,
} from "../../comun/material/soltar.ts";
import { AlmacenDeAvisos } from "./avisos.ts";
import { AlmacenDelCurso, faltaElCurso } from "./curso.ts";
import { mostrarSueltaEnElEjemplo } from "./ejemplo.ts";
import { AlmacenDeNavegacion } from "./navegacion.ts";

/** Los demás avisos del núcleo hablan del fichero y no de su sitio: con ellos, lo añadido sí está donde se pidió. */
const haPerdidoSuAsignatura = (aviso: string | undefined) =>
  aviso?.startsWith("Esa asignatura ya no está en el curso abierto") ?? false;

/** Cuenta lo que ha pasado con unos ficheros que iban a una asignatura, o a ninguna. */
export function avisarResultadoDeSuelta(
  { aceptados, repetidos, elRepetido, rechazados, aviso, fueraDelEjemplo, sinCurso }: ResultadoDeSoltar,
  sitio: SitioDeLoNuevo,
  decirAceptados = textoTrasAnadir,
): void {
  const { mostrar } = AlmacenDeAvisos.getState();
  if (aviso) mostrar(aviso, "error");
  const frase = decirAceptados(aceptados, haPerdidoSuAsignatura(aviso) ? { loMiraOrvela: false } : sitio);
  if (fueraDelEjemplo) mostrarSueltaEnElEjemplo({ aceptados, curso: fueraDelEjemplo.curso });
  else if (sinCurso) mostrarSueltaSinCurso(aceptados);
  else if (frase) mostrar(frase);

  if (elRepetido !== undefined) {
    mostrar(
      `Ese fichero ya estaba en la biblioteca. No se ha vuelto a guardar ni se ha movido: sigue donde estaba.\n${elRepetido}`,
    );
  } else if (repetidos > 0) {
    mostrar(`${repetidos} de esos ficheros ya estaban en la biblioteca. No se han vuelto a guardar.`);
  }
  const noHanEntrado = textoDeRechazados(rechazados);
  if (noHanEntrado) mostrar(noHanEntrado, "error");
}

function mostrarSueltaSinCurso(aceptados: number): void {
  const { mostrar, quitar } = AlmacenDeAvisos.getState();
  if (!faltaElCurso()) return mostrar(textoTrasSoltarSinCurso(aceptados));
  mostrar(textoTrasSoltarSinCurso(aceptados), "hecho", {
    etiqueta: "Dar de alta un curso",
    hacer() {
      AlmacenDelCurso.getState().pedirAlta();
      AlmacenDeNavegacion.getState().ir("estudios");
    },
  });
  const { id } = AlmacenDeAvisos.getState().avisos.at(-1)!;
  // Con el curso ya hecho, seguiría pidiendo que se hiciera.
  const dejar = AlmacenDelCurso.subscribe(() => {
    if (faltaElCurso()) return;
    dejar();
    quitar(id);
  });
}
