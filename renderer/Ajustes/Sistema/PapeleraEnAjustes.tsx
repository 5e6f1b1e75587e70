import { useCallback, useEffect, useRef, useState } from "react";
import type { LoteDePapelera } from "../../../bridge/contrato/papelera.ts";
import { formatearFechaLarga, horaDelReloj, hoy } from "../../../comun/tiempo/fechas.ts";
import { DIAS_DE_PAPELERA } from "../../../comun/borrado.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { AlmacenDeBiblioteca, AlmacenDelCurso, limpiarError } from "../../almacenes/index.ts";
import { Boton, Dialogo, Esqueleto, Icono, Losa, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./PapeleraEnAjustes.module.css";

/** Lo último que se ha hecho con la papelera, para leerlo con calma. */
interface Desenlace {
  readonly titulo: string;
  readonly lineas: readonly string[];
}

/** Lo que se ha borrado y todavía puede volver. */
export function PapeleraEnAjustes() {
  const leer = useCallback(() => orvela.papelera.listar(), []);
  const { datos: lotes, fallo, recargar } = usarLectura(leer);
  const [desenlace, ponerDesenlace] = useState<Desenlace | null>(null);
  const [pedido, pedir] = useState<Pedido | null>(null);
  const [abierto, ponerAbierto] = useState(false);
  const caja = useRef<HTMLDivElement>(null);

  useEffect(() => {
    if (desenlace) caja.current?.focus();
  }, [desenlace]);
  const preguntar = (que: Pedido["que"], lote: LoteDePapelera) => {
    pedir({ que, lote });
    ponerAbierto(true);
  };
  const acabar = (nuevo: Desenlace) => {
    ponerAbierto(false);
    ponerDesenlace(nuevo);
    recargar();
  };

  return (
    <Losa
      ancla="ajuste-papelera"
      titulo="Papelera"
      ayudaDe="papelera"
      pie={`Lo que borras se guarda aquí ${DIAS_DE_PAPELERA} días y vuelve como se borró. De un material vuelve el texto, no el fichero original.`}
    >
      {desenlace && (
        <div ref={caja} role="status" tabIndex={-1} className={estilos.desenlace}>
          <p>{desenlace.titulo}</p>
          {desenlace.lineas.map((linea) => (
            <p key={linea}>{linea}</p>
          ))}
          <Boton variante="fantasma" tamano="sm" onClick={() => ponerDesenlace(null)}>
            Entendido
          </Boton>
        </div>
      )}
      <Lotes lotes={lotes} fallo={fallo} alReintentar={recargar} alPedir={preguntar} />
      <p className={`nota ${estilos.nota}`}>
        Por aquí no pasan el Diario, las tareas, las conversaciones con Orvela, el rumbo, los eventos del calendario ni
        las explicaciones del Modo Feynman: borrados, no vuelven. Una meta, una clase del horario o un modelo de examen
        borrados por su cuenta tampoco; sólo si se fueron con su curso (o, la clase y el modelo, con su asignatura). El
        fichero original de un material se borra del disco en el acto, salvo que lo use otro.
      </p>
      {pedido && (
        <Confirmacion abierto={abierto} pedido={pedido} alCerrar={() => ponerAbierto(false)} alAcabar={acabar} />
      )}
    </Losa>
  );
}

interface PropsDeLotes {
  readonly lotes: readonly LoteDePapelera[] | null;
  readonly fallo: string | null;
  readonly alReintentar: () => void;
  readonly alPedir: (que: Pedido["que"], lote: LoteDePapelera) => void;
}

function Lotes({ lotes, fallo, alReintentar, alPedir }: PropsDeLotes) {
  if (fallo !== null) {
    return (
      <div role="alert" className={estilos.fallo}>
        <p>No se ha podido leer la papelera: {fallo}</p>
        <Boton tamano="sm" onClick={alReintentar}>
          Volver a intentarlo
        </Boton>
      </div>
    );
  }
  if (lotes === null) return <Esqueleto alto={90} rotulo="Leyendo la papelera" />;
  if (lotes.length === 0) {
    return (
      <p className={`nota ${estilos.nota}`}>
        No hay nada. Cuando borres un curso, una asignatura, un tema, material, un apunte, una pregunta o un examen,
        aparecerá aquí.
      </p>
    );
  }
  return (
    <ul className={estilos.lotes}>
      {lotes.map((lote) => (
        <li key={lote.lote} className={estilos.lote}>
          <div className={estilos.rotulo}>
            <p className={estilos.que}>{lote.que}</p>
            <p className="nota">
              {`Borrado el ${decirMomento(lote.borradoEn)}${lote.curso ? ` · de «${lote.curso}»` : ""} · ${decirPlazo(lote)}`}
            </p>
          </div>
          <Boton tamano="sm" aria-label={`Recuperar ${lote.que}`} onClick={() => alPedir("recuperar", lote)}>
            Recuperar
          </Boton>
          <Boton
            variante="fantasma"
            tamano="sm"
            icono="papelera"
            aria-label={`Vaciar ${lote.que}`}
            onClick={() => alPedir("vaciar", lote)}
          >
            Vaciar
          </Boton>
        </li>
      ))}
    </ul>
  );
}

function decirMomento(momento: string): string {
  const fecha = new Date(momento);
  if (Number.isNaN(fecha.getTime())) return momento;
  return `${formatearFechaLarga(hoy(fecha))}, a las ${horaDelReloj(fecha)}`;
}

const decirPlazo = ({ diasQuedan }: LoteDePapelera) =>
  diasQuedan <= 0
    ? "se borra del todo la próxima vez que abras ORVELA"
    : `se borra del todo en ${contar(diasQuedan, "día", "días")}`;

interface Pedido {
  readonly que: "recuperar" | "vaciar";
  readonly lote: LoteDePapelera;
}

interface PropsDeConfirmacion {
  readonly abierto: boolean;
  readonly pedido: Pedido;
  readonly alCerrar: () => void;
  readonly alAcabar: (desenlace: Desenlace) => void;
}

function Confirmacion({ abierto, pedido: { que, lote }, alCerrar, alAcabar }: PropsDeConfirmacion) {
  const [ocupado, ponerOcupado] = useState(false);
  const [error, ponerError] = useState<string | null>(null);
  const esVaciar = que === "vaciar";

  const cerrar = () => {
    if (ocupado) return;
    ponerError(null);
    alCerrar();
  };
  const hacer = async () => {
    ponerOcupado(true);
    ponerError(null);
    try {
      alAcabar(await (esVaciar ? vaciar(lote) : recuperar(lote)));
    } catch (fallo) {
      // Se dice aquí y no en un aviso: explica qué hay que hacer antes de volver a pulsar el mismo botón.
      ponerError(limpiarError(fallo));
    } finally {
      ponerOcupado(false);
    }
  };

  return (
    <Dialogo
      abierto={abierto}
      ancho="sm"
      titulo={esVaciar ? "Vaciar de la papelera" : "Recuperar"}
      alCerrar={cerrar}
      pie={
        <>
          <Boton variante="fantasma" disabled={ocupado} onClick={cerrar}>
            Dejarlo
          </Boton>
          {esVaciar ? (
            <Boton variante="peligro" icono="papelera" cargando={ocupado} onClick={() => void hacer()}>
              Vaciar
            </Boton>
          ) : (
            <Boton variante="primario" cargando={ocupado} onClick={() => void hacer()}>
              Recuperar
            </Boton>
          )}
        </>
      }
    >
      <div className="columna-12">
        <p className={estilos.que}>{lote.que}</p>
        <p>
          {esVaciar
            ? `Se borra del todo ahora y ya no se podrá recuperar. Si no lo vacías, ${decirPlazo(lote)}.`
            : "Vuelve entero, como se borró, o no vuelve: si algo no puede volver a su sitio, no se toca nada y se dice por qué."}
        </p>
        {!esVaciar && lote.sinEnlaces && (
          <p className={estilos.aviso}>
            Se borró antes de que la papelera apuntara lo que colgaba de ahí. Si tenía apuntes, preguntas o exámenes, no
            vuelven a engancharse solos. Y un examen vuelve sin sus respuestas, que entonces no se guardaban.
          </p>
        )}
        {error && (
          <p role="alert" className={estilos.error}>
            <Icono nombre="aviso" tam={16} />
            {error}
          </p>
        )}
      </div>
    </Dialogo>
  );
}

async function recuperar({ lote }: LoteDePapelera): Promise<Desenlace> {
  const { que, donde, avisos } = await orvela.papelera.recuperar(lote);
  await AlmacenDelCurso.getState().cargar(true);
  void AlmacenDeBiblioteca.getState().cargar();
  return { titulo: `Ha vuelto: ${que}.`, lineas: [...(donde ? [donde] : []), ...avisos.map((aviso) => `· ${aviso}`)] };
}

async function vaciar({ lote, que }: LoteDePapelera): Promise<Desenlace> {
  await orvela.papelera.vaciar(lote);
  return { titulo: `Vaciado de la papelera: ${que}. Ya no se puede recuperar.`, lineas: [] };
}
