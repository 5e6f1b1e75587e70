import type { DetalleDeFuente, MetadatosDeFuente } from "../../../bridge/contrato/fuentes.ts";
import { Losa } from "../../kit/index.ts";
import { decirEstado } from "../datosDeFuente.ts";
import estilos from "./FichaDeFuente.module.css";
import { LecturaLarga } from "./LecturaLarga.tsx";
import { estaEnMarkdown } from "./vistaDelTexto.ts";

export interface PropsDeLaFicha {
  readonly fuente: DetalleDeFuente;
  readonly metadatos: MetadatosDeFuente;
}

export function TextoDeLaFuente({ fuente, metadatos }: PropsDeLaFicha) {
  const { estado, error, texto_bruto } = fuente;
  return (
    <Losa nivel={3} titulo="El texto que ORVELA ha leído" ayudaDe="biblioteca-visor" className={estilos.texto}>
      {estado !== "error" && texto_bruto ? (
        <div
          // Con el teclado no hay otra forma de recorrerlo.
          // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
          tabIndex={0}
          role="region"
          aria-label="El texto que ORVELA ha leído"
          className={estilos.lectura}
        >
          <LecturaLarga texto={texto_bruto} enMarkdown={estaEnMarkdown(fuente.tipo, metadatos)} />
        </div>
      ) : (
        <p className={estilos.sinTexto}>
          {estado === "error"
            ? (error ?? "No se ha podido sacar el texto de este fichero.")
            : decirEstado(fuente)
              ? "Todavía se está leyendo."
              : (metadatos.nota_de_lectura ?? "Este material se guarda tal cual: ORVELA no le saca texto.")}
        </p>
      )}
    </Losa>
  );
}
