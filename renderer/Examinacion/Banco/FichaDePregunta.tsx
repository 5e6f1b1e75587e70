import { useId, useState } from "react";
import type { PreguntaDelBanco } from "../../../bridge/contrato/preguntas.ts";
import { formatearMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDeAvisos, AlmacenDelContexto, AlmacenDelPanelDeOrvela, hacerConAviso } from "../../almacenes/index.ts";
import { Boton, DialogoDeBorrar, Icono, Insignia } from "../../kit/index.ts";
import { usarDialogoDe, verApunte } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import { CitaDelMaterial } from "../CitaDelMaterial.tsx";
import { pasarAlRepaso } from "../alRepaso.ts";
import { letraDeOpcion } from "../../../comun/examen/opciones.ts";
import { EditorDePregunta } from "./EditorDePregunta.tsx";
import estilos from "./FichaDePregunta.module.css";
import { nombreDeNivel } from "../niveles.ts";

interface Props {
  readonly pregunta: PreguntaDelBanco;
  readonly asignaturaFija: number | null;
  readonly alCambiar: () => void;
}

export function FichaDePregunta({ pregunta, asignaturaFija, alCambiar }: Props) {
  const { tipo, enunciado, opciones, explicacion, cita_origen, apunte_id } = pregunta;
  const { revisor_nota, reportada, motivo_reporte } = pregunta;
  const correcta = tipo === "orden" ? null : pregunta.correcta; // la respuesta es la lista entera
  const idDelEnunciado = useId();
  return (
    <li className={estilos.ficha}>
      <div className={estilos.pregunta}>
        <p id={idDelEnunciado} className={estilos.enunciado}>
          <TextoConFormulas texto={enunciado} />
        </p>
        <Insignias pregunta={pregunta} conAsignatura={asignaturaFija === null} />
        <ol className={`columna-4 ${estilos.opciones}`}>
          {opciones.map((opcion, i) => (
            <li key={i} data-correcta={String(i) === correcta || undefined}>
              <span className={estilos.letra}>{tipo === "orden" ? i + 1 : letraDeOpcion(i)}</span>
              <span>
                <TextoConFormulas texto={opcion} />{" "}
                {String(i) === correcta && (
                  <span className={estilos.correcta}>
                    <Icono nombre="comprobado" tam={14} />
                    correcta
                  </span>
                )}
              </span>
            </li>
          ))}
        </ol>
      </div>
      <div className={estilos.porque}>
        {explicacion && (
          <p>
            <TextoConFormulas texto={explicacion} />
          </p>
        )}
        {cita_origen && (
          <p className="nota">
            <CitaDelMaterial cita={cita_origen} />{" "}
            {apunte_id !== null && (
              <button type="button" className="enlace" onClick={() => void verApunte(apunte_id, cita_origen)}>
                Verla en el apunte
              </button>
            )}
          </p>
        )}
        {estaEnCuarentena(pregunta) && revisor_nota && (
          <p className="nota">
            {pregunta.sin_revisar === 1 ? "Está sin revisar" : "El revisor la tumbó"}: {revisor_nota}
          </p>
        )}
        {reportada === 1 && motivo_reporte && <p className="nota">Lo que apuntaste: {motivo_reporte}</p>}
      </div>
      {/* Hay cientos de «Editar» y «Borrar»: quien los oye sabe así de qué pregunta son. */}
      <div role="group" aria-labelledby={idDelEnunciado} className={estilos.acciones}>
        <Acciones pregunta={pregunta} asignaturaFija={asignaturaFija} alCambiar={alCambiar} />
      </div>
    </li>
  );
}

const estaEnCuarentena = ({ sin_revisar, veredicto }: PreguntaDelBanco) =>
  sin_revisar === 1 || veredicto === "descartar";

interface PropsDeInsignias {
  readonly pregunta: PreguntaDelBanco;
  readonly conAsignatura: boolean;
}

function Insignias({ pregunta, conAsignatura }: PropsDeInsignias) {
  const { nivel_bloom, asignatura_nombre, origen, editada_en, tarjeta, tapada, en_estado, enunciado_en } = pregunta;
  const { activa, reportada, veces_usada, veces_acertada } = pregunta;
  return (
    <div className={estilos.insignias}>
      {nivel_bloom && <Insignia>{nombreDeNivel[nivel_bloom]}</Insignia>}
      {conAsignatura && asignatura_nombre && <Insignia>{asignatura_nombre}</Insignia>}
      {origen === "a_mano" && (
        <Insignia tono="accion">{editada_en ? `Tuya · ${formatearMarcaDeTiempo(editada_en)}` : "Tuya"}</Insignia>
      )}
      {tarjeta === "viva" && activa === 1 && <Insignia tono="acento">En el repaso</Insignia>}
      {tapada && <Insignia tono="aviso">Pendiente de comprobar en inglés</Insignia>}
      {en_estado === "por_encima" ? (
        <Insignia>Inglés apartado</Insignia>
      ) : (
        enunciado_en && <Insignia>También en inglés</Insignia>
      )}
      {reportada === 1 && <Insignia tono="error">La diste por mala</Insignia>}
      {veces_usada > 0 && (
        <Insignia>
          {veces_acertada}/{veces_usada} acertadas
        </Insignia>
      )}
    </div>
  );
}

/** Sólo se edita un test de cuatro opciones: el resto de las formas no tiene editor. */
const seEdita = ({ tipo, opciones }: PreguntaDelBanco) => tipo === "test" && opciones.length === 4;

function Acciones({ pregunta, asignaturaFija, alCambiar }: Props) {
  const { id, activa, reportada, tapada, tarjeta } = pregunta;
  const enElBanco = activa === 1 && !estaEnCuarentena(pregunta);
  const editor = usarDialogoDe<PreguntaDelBanco>();
  const borrado = usarDialogoDe<PreguntaDelBanco>();
  const [rescatando, ponerRescatando] = useState(false);

  const rescatar = async () => {
    ponerRescatando(true);
    const hecho = reportada === 1 ? "Marca quitada: vuelve al banco." : "Rescatada: vuelve al banco.";
    const vuelve = await hacerConAviso(() => orvela.preguntas.editar(id, { activa: true }, asignaturaFija), hecho);
    ponerRescatando(false);
    if (vuelve) alCambiar();
  };

  const alRepaso = async () => {
    const pase = await pasarAlRepaso(id);
    if (!pase) return;
    AlmacenDeAvisos.getState().mostrar(pase.frase);
    alCambiar();
  };

  return (
    <>
      {tapada ? (
        <p className="nota">
          La tienes en inglés sin comprobar en la práctica: hasta que la compruebes o salgas de ella, no se enseña la
          correcta ni se edita.
        </p>
      ) : seEdita(pregunta) ? (
        <Boton variante="fantasma" tamano="sm" icono="lapiz" onClick={() => editor.abrir(pregunta)}>
          Editar
        </Boton>
      ) : (
        <p className="nota">
          Esta pregunta {pregunta.tipo === "test" ? "no tiene cuatro opciones" : "no es de test"}, y todavía no hay
          editor para su forma.
        </p>
      )}
      {!tapada && !enElBanco && (
        <Boton tamano="sm" cargando={rescatando} onClick={() => void rescatar()}>
          {reportada === 1 ? "Quitar la marca y devolverla" : "Rescatarla"}
        </Boton>
      )}
      {enElBanco && !tapada && tarjeta === "ninguna" && (
        <Boton variante="fantasma" tamano="sm" icono="repaso" onClick={() => void alRepaso()}>
          Pasarla al repaso
        </Boton>
      )}
      <PreguntarleAOrvela pregunta={id} />
      {tarjeta === "quitada" && <p className="nota">Su tarjeta la quitaste tú, así que no vuelve al repaso.</p>}
      <Boton variante="fantasma" tamano="sm" icono="papelera" onClick={() => borrado.abrir(pregunta)}>
        Borrar
      </Boton>
      {editor.cosa && (
        <EditorDePregunta
          abierto={editor.abierto}
          pregunta={editor.cosa}
          asignaturaFija={asignaturaFija}
          alCerrar={editor.cerrar}
          alGuardar={alCambiar}
        />
      )}
      {borrado.cosa && (
        <DialogoDeBorrar
          abierto={borrado.abierto}
          titulo="Borrar la pregunta"
          vaALaPapelera
          borrar={() => hacerConAviso(() => orvela.preguntas.eliminar(id, asignaturaFija), "Pregunta borrada.")}
          alCerrar={borrado.cerrar}
          alBorrar={alCambiar}
        >
          <p>
            Los exámenes que ya la usaron no cambian: guardan su propia copia del enunciado y de la respuesta, así que
            tus notas siguen siendo las mismas.
          </p>
          {tarjeta === "viva" && enElBanco && (
            <p>Su tarjeta sigue en el repaso. Si tampoco la quieres allí, quítala cuando te salga.</p>
          )}
        </DialogoDeBorrar>
      )}
    </>
  );
}

/** Orvela mira una sola pregunta cada vez. */
function PreguntarleAOrvela({ pregunta }: { readonly pregunta: number }) {
  const laTieneDelante = AlmacenDelContexto(({ preguntaId }) => preguntaId === pregunta);
  const alternar = () => {
    AlmacenDelContexto.getState().poner({ preguntaId: laTieneDelante ? null : pregunta });
    if (!laTieneDelante) AlmacenDelPanelDeOrvela.getState().abrirPanel();
  };
  return (
    <Boton variante="fantasma" tamano="sm" icono="orvela" activo={laTieneDelante} onClick={alternar}>
      {laTieneDelante ? "Orvela la tiene delante" : "Preguntarle a Orvela"}
    </Boton>
  );
}
