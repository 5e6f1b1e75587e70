import { useEffect, useState } from "react";
import { AlmacenDeNavegacion, pestanasDeAjustes } from "../almacenes/index.ts";
import { Pestanas } from "../kit/index.ts";
import estilos from "./Ajustes.module.css";
import { PestanaGuia } from "./Guia/PestanaGuia.tsx";
import { PapeleraEnAjustes } from "./Sistema/PapeleraEnAjustes.tsx";

/** De las pestañas de Ajustes, las que ya tienen algo dentro. */
const HECHAS = pestanasDeAjustes.filter(({ clave }) => clave === "guia" || clave === "sistema");

export function Ajustes() {
  const [actual, ponerActual] = useState<(typeof HECHAS)[number]["clave"]>("guia");
  const pedida = AlmacenDeNavegacion(({ guiaPedida, ajustesPedidos }) => (guiaPedida ? "guia" : ajustesPedidos));
  const destino = HECHAS.find(({ clave }) => clave === pedida)?.clave ?? actual;
  if (destino !== actual) ponerActual(destino);
  useEffect(() => AlmacenDeNavegacion.getState().ajustesAtendidos(), [pedida]);

  return (
    <div className={estilos.pagina}>
      <p className={estilos.nota}>
        De momento aquí están la Guía y la papelera. Los demás ajustes llegarán en las próximas versiones.
      </p>
      <Pestanas pestanas={HECHAS} actual={actual} alCambiar={ponerActual} etiqueta="Ajustes" />
      <div role="tabpanel" id={`panel-${actual}`} aria-labelledby={`pest-${actual}`}>
        {actual === "guia" ? <PestanaGuia /> : <PapeleraEnAjustes />}
      </div>
    </div>
  );
}
