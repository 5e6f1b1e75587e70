import { useCallback, useEffect } from "react";
import type { DetalleDeFuente } from "../../../bridge/contrato/fuentes.ts";
import { Insignia, Losa, usarLectura } from "../../kit/index.ts";
import { CitaDeClase } from "../../piezas/clase/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./FichaDeFuente.module.css";

/** Lo que avisó el profesor en esta clase, con sus palabras y el minuto en que las dijo. Sin ninguno no se enseña nada. */
export function AvisosDelMaterial({ fuente }: { readonly fuente: DetalleDeFuente }) {
  const { id } = fuente;
  const { datos: avisos, releer } = usarLectura(useCallback(() => orvela.notas.deFuente(id), [id]));
  // Al hacer apuntes salen más, y entonces la ficha se vuelve a leer.
  useEffect(() => void releer(), [fuente, releer]);
  if (!avisos || avisos.length === 0) return null;
  return (
    <Losa nivel={3} titulo="Lo que avisó el profesor" ayudaDe="biblioteca-avisos-con-cita">
      <ul className={estilos.avisos}>
        {avisos.map((aviso) => (
          <li key={aviso.id}>
            <p>
              {aviso.texto} {aviso.escrita_por === "orvela" && <Insignia tono="aviso">Lo apuntó Orvela</Insignia>}{" "}
              {aviso.resuelta === 1 && <Insignia>Resuelto</Insignia>}
            </p>
            <CitaDeClase nota={aviso} sinAbrir={aviso.cita_segundo === null} />
          </li>
        ))}
      </ul>
    </Losa>
  );
}
