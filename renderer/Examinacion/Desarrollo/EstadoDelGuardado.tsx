import estilos from "./BorradorDeDesarrollo.module.css";
import type { Guardado } from "./guardarRespuestas.ts";

/** A la vista está siempre; en voz alta sólo se dice lo que hay que arreglar. */
export function EstadoDelGuardado({ estado }: { readonly estado: Guardado }) {
  const frase = decir(estado);
  const importa = estado.que === "fallo" || estado.que === "cerrado";
  return (
    <>
      <p className={`nota ${estilos.guardado}`} data-importa={importa || undefined} aria-hidden={importa || undefined}>
        {frase}
      </p>
      <p role="status" className="solo-lector">
        {importa && frase}
      </p>
    </>
  );
}

function decir(estado: Guardado): string {
  switch (estado.que) {
    case "guardado":
      return "Guardado";
    case "guardando":
      return "Guardando…";
    case "pendiente":
      return "Sin guardar todavía";
    case "cerrado":
      return "Este examen ya no está en curso: lo que escribas ahora no se guarda.";
    case "fallo":
      return `No se ha podido guardar: ${estado.porque.replace(/\.$/, "")}.`;
    default:
      return estado satisfies never;
  }
}
