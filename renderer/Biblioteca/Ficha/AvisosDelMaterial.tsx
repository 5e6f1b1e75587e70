import { useCallback, useEffect } from "react";
import type { DetalleDeFuente } from "../../../bridge/contrato/fuentes.ts";
import type { NotaConMaterial } from "../../../bridge/contrato/notas.ts";
import { recortarTexto } from "../../../comun/texto/textos.ts";
import { escribirSusFechas } from "../../../comun/tiempo/fechas.ts";
import { Boton, Esqueleto, Insignia, Losa, usarLectura } from "../../kit/index.ts";
import { CitaDeClase } from "../../piezas/clase/index.ts";
import { NoSeHaLeido, usarDialogoDe } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { ApuntarAviso } from "./ApuntarAviso.tsx";
import estilos from "./FichaDeFuente.module.css";
import type { LoSeleccionado } from "./leerLoSeleccionado.ts";

interface Props {
  readonly fuente: DetalleDeFuente;
  /** Lo que hay seleccionado en su texto. */
  readonly seleccion: LoSeleccionado | null;
}

const LARGO_DE_LA_MUESTRA = 80;

/** Lo que avisó el profesor en esta clase, con sus palabras y el minuto en que las dijo. */
export function AvisosDelMaterial({ fuente, seleccion }: Props) {
  const { id, tipo, estado, texto_bruto } = fuente;
  const esClase = tipo === "audio" || tipo === "plaud";
  const { datos: avisos, fallo, recargar, releer } = usarLectura(useCallback(() => orvela.notas.deFuente(id), [id]));
  const dialogo = usarDialogoDe<LoSeleccionado>();
  // Al hacer apuntes salen más, y entonces la ficha se vuelve a leer.
  useEffect(() => void releer(), [fuente, releer]);
  const sePuedeCitar = estado === "lista" && Boolean(texto_bruto);
  if (!sePuedeCitar && !avisos?.length) return null;
  return (
    <Losa nivel={3} titulo="Lo que avisó el profesor" ayudaDe="biblioteca-avisos-con-cita">
      {fallo !== null && <NoSeHaLeido fallo={`No se han podido leer los avisos. ${fallo}`} alReintentar={recargar} />}
      {avisos === null && fallo === null && <Esqueleto alto={60} />}
      {avisos?.length === 0 && (
        <p>De {esClase ? "esta clase" : "este material"} no hay avisos apuntados con su cita.</p>
      )}
      {avisos && avisos.length > 0 && <Avisos avisos={avisos} />}
      {sePuedeCitar && (
        <div className={estilos.apuntar}>
          <Boton tamano="sm" disabled={seleccion === null} onClick={() => seleccion && dialogo.abrir(seleccion)}>
            Apuntar lo seleccionado como aviso
          </Boton>
          <p className={estilos.nota}>
            {seleccion
              ? `Seleccionado: «${acortar(seleccion.cita)}»`
              : `Selecciona en el texto ${esClase ? "de la clase " : ""}las palabras del profesor, y se apuntan ${esClase ? "con su minuto" : "tal cual"}.`}
          </p>
        </div>
      )}
      <ApuntarAviso
        abierto={dialogo.abierto}
        fuente={id}
        seleccion={dialogo.cosa}
        alCerrar={dialogo.cerrar}
        alApuntarlo={releer}
      />
    </Losa>
  );
}

const acortar = (cita: string) =>
  cita.length > LARGO_DE_LA_MUESTRA ? `${recortarTexto(cita, LARGO_DE_LA_MUESTRA)}…` : cita;

const Avisos = ({ avisos }: { readonly avisos: readonly NotaConMaterial[] }) => (
  <ul className={estilos.avisos}>
    {avisos.map((aviso) => (
      <li key={aviso.id}>
        <p>
          {escribirSusFechas(aviso.texto)}{" "}
          {aviso.escrita_por === "orvela" && <Insignia tono="aviso">Lo apuntó Orvela</Insignia>}{" "}
          {aviso.resuelta === 1 && <Insignia>Resuelto</Insignia>}
        </p>
        <CitaDeClase nota={aviso} sinAbrir={aviso.cita_segundo === null} />
      </li>
    ))}
  </ul>
);
