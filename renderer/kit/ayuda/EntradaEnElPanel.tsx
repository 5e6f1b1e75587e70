import { adaptarAtajo } from "../../../comun/texto/textos.ts";
import type { EntradaDeAyuda } from "../../../comun/ayuda/entrada.ts";
import { AlmacenDeNavegacion } from "../../almacenes/navegacion.ts";
import { orvela } from "../../puente.ts";
import { cerrarDialogos } from "../capas/pilaDeCapas.ts";
import { Boton } from "../controles/Boton.tsx";
import { Insignia } from "../controles/Insignia.tsx";
import estilos from "./BotonDeAyuda.module.css";

interface Props {
  readonly entrada: EntradaDeAyuda;
  readonly alCerrar: () => void;
}

/** Una entrada de la guía en pequeño: qué es y sus pasos. El porqué se lee en la guía. */
export function EntradaEnElPanel({ entrada, alCerrar }: Props) {
  const leer = (texto: string) => adaptarAtajo(texto, orvela.entorno.teclaComando);
  const irALaGuia = async () => {
    alCerrar();
    if (await cerrarDialogos()) AlmacenDeNavegacion.getState().ir("ajustes", { guia: entrada.id });
  };
  return (
    <>
      {entrada.estado === "llega" && (
        <p className={estilos.estado}>
          <Insignia tono="aviso">Llega en {entrada.llegaEn}</Insignia>
        </p>
      )}
      <p>{leer(entrada.que)}</p>
      {entrada.como && (
        <ol className={estilos.pasos}>
          {entrada.como.map((paso) => (
            <li key={paso}>{leer(paso)}</li>
          ))}
        </ol>
      )}
      <Boton tamano="sm" variante="fantasma" className={estilos.aLaGuia} onClick={() => void irALaGuia()}>
        Verlo entero en la Guía
      </Boton>
    </>
  );
}
