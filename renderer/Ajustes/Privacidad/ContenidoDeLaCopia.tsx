import { useRef, useState } from "react";
import type { InformeDeCopia } from "../../../bridge/contrato/copias.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton, Insignia } from "../../kit/index.ts";
import { Casilla } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { CajaQueSeLee } from "./CajaQueSeLee.tsx";
import estilos from "./VolverAtras.module.css";

interface Props {
  readonly id: string;
  readonly trae: InformeDeCopia;
}

export function ContenidoDeLaCopia({ id, trae }: Props) {
  const [abierto, ponerAbierto] = useState(false);
  const volver = useRef<HTMLButtonElement>(null);
  const cerrar = () => {
    ponerAbierto(false);
    volver.current?.focus();
  };
  const esDeOtraVersion = trae.aviso.includes("versión más nueva");
  return (
    <CajaQueSeLee rotulo="Lo que trae la copia" className={estilos.contenido}>
      <p>
        Del {trae.cuando}
        {decirDeDonde(trae)}. Esto es lo que trae dentro:
      </p>
      <p className="fila">
        <Insignia>{contar(trae.estudios, "curso", "cursos")}</Insignia>
        <Insignia>{contar(trae.asignaturas, "asignatura", "asignaturas")}</Insignia>
        <Insignia>{contar(trae.temas, "tema", "temas")}</Insignia>
        <Insignia>{contar(trae.apuntes, "apunte", "apuntes")}</Insignia>
        <Insignia>{contar(trae.preguntas, "pregunta", "preguntas")}</Insignia>
        <Insignia tono={trae.diario === 0 ? "aviso" : "neutro"}>
          {trae.diario === 0 ? "sin diario" : contar(trae.diario, "día de diario", "días de diario")}
        </Insignia>
      </p>
      {trae.aviso !== "" && <p className={estilos.aviso}>{trae.aviso}</p>}
      {!esDeOtraVersion && (
        <>
          <div className="fila">
            <Boton ref={volver} aria-expanded={abierto} onClick={() => ponerAbierto(true)}>
              Volver a esta copia
            </Boton>
          </div>
          {abierto && <Restaurar id={id} trae={trae} alCerrar={cerrar} />}
        </>
      )}
    </CajaQueSeLee>
  );
}

const decirDeDonde = ({ cifrada, comprimida }: InformeDeCopia) =>
  cifrada ? ", de Drive y cifrada" : comprimida ? ", de Drive" : "";

function Restaurar({ id, trae, alCerrar }: Props & { readonly alCerrar: () => void }) {
  const [aceptado, aceptar] = useState(false);
  const [restaurando, ponerRestaurando] = useState(false);
  const { pideConfirmarElDiario } = trae;

  const restaurar = async () => {
    ponerRestaurando(true);
    const hecho = await hacerConAviso(
      () => orvela.copias.restaurar(id, pideConfirmarElDiario && aceptado),
      "Restaurada. ORVELA se reinicia para abrirla.",
    );
    ponerRestaurando(false);
    if (hecho) alCerrar();
  };

  return (
    <CajaQueSeLee rotulo="Volver a esta copia">
      <p>
        Se va a sustituir todo lo que tienes ahora por esto. Lo de ahora <strong>se guarda antes</strong> en tus copias,
        con la fecha de hoy, así que se puede deshacer. ORVELA se reiniciará al terminar.
      </p>
      <p>
        El PIN para abrir ORVELA, el candado del Diario y la frase de la copia de Drive se quedan como los tienes ahora,
        traiga lo que traiga la copia. Si ahora no tienes alguno, lo restaurado tampoco lo tendrá: vuelve a ponerlo
        después.
      </p>
      {trae.comprimida && (
        <p>
          Las copias de Drive traen lo escrito; los PDF, las fotos y las grabaciones van aparte. Si faltan en este
          ordenador, conecta Google al volver y pulsa «Traer mis ficheros de Drive», en Ajustes → Conexiones.
        </p>
      )}
      {pideConfirmarElDiario && (
        <Casilla puesta={aceptado} alCambiar={aceptar}>
          {loQueSePierdeDelDiario(trae)}
        </Casilla>
      )}
      <div className="fila">
        <Boton
          variante="primario"
          cargando={restaurando}
          disabled={pideConfirmarElDiario && !aceptado}
          onClick={() => void restaurar()}
        >
          Restaurar esta copia
        </Boton>
        <Boton variante="fantasma" disabled={restaurando} onClick={alCerrar}>
          Dejarlo
        </Boton>
      </div>
    </CajaQueSeLee>
  );
}

function loQueSePierdeDelDiario({ diario, diarioAhora }: InformeDeCopia): string {
  if (diario > 0) {
    return `Entiendo que lo que tengo en el Diario y no está en esta copia —tengo ${diarioAhora} días y trae ${diario}— no viene con ella.`;
  }
  return diarioAhora === 1
    ? "Entiendo que el día que tengo en el Diario no viene con esta copia."
    : `Entiendo que los ${diarioAhora} días que tengo en el Diario no vienen con esta copia.`;
}
