import { useCallback, useEffect, useRef, useState } from "react";
import type { FiltroDePropuestas, PropuestaDeTarea } from "../../../bridge/contrato/tareas.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { AlmacenDeHoy, hacerConAviso } from "../../almacenes/index.ts";
import { Boton, Insignia, PuntoDeColor, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { recogerElFoco } from "../usarSitio.ts";
import { rotularParaCuando } from "./frasesDeTareas.ts";
import estilos from "./Propuestas.module.css";

interface Props extends FiltroDePropuestas {
  readonly titulo?: string;
  /** Lo que se dice cuando no hay ninguna; sin él, no se ve nada. */
  readonly vacio?: string;
  readonly alCambiar?: () => unknown;
  /** Sin el porqué de cada una: donde salen de lo que se está mirando, ya se sabe. */
  readonly compacta?: boolean;
  /** Al cambiar, las vuelve a pedir sin quitar las que se ven: apuntar una tarea puede haber contestado a alguna. */
  readonly vuelta?: number;
}

/** Son ayuda para la lista, que va debajo: no la echan de la pantalla. */
const CABEN = 3;

const origenesDePropuesta: Readonly<Record<PropuestaDeTarea["de"], string>> = {
  examen: "De un examen",
  entrega: "De una entrega",
  tutoria: "De una tutoría",
  aviso: "De un aviso",
};

/** Las tareas que salen de los exámenes, las entregas, las tutorías y lo que avisó el profesor. Ninguna se apunta sola. */
export function Propuestas(props: Props) {
  const {
    eventoId = null,
    avisoId = null,
    asignaturaId = null,
    vuelta = 0,
    compacta = false,
    vacio,
    alCambiar,
  } = props;
  const leer = useCallback(
    () => orvela.tareas.propuestas({ eventoId, avisoId, asignaturaId }).catch(() => []),
    [eventoId, avisoId, asignaturaId],
  );
  const { datos: propuestas, recargar, releer } = usarLectura(leer);
  const ultimaVuelta = useRef(vuelta);
  useEffect(() => {
    if (ultimaVuelta.current !== vuelta) recargar();
    ultimaVuelta.current = vuelta;
  }, [vuelta, recargar]);

  const lista = useRef<HTMLUListElement>(null);
  const [decidiendo, decidir] = useState<string | null>(null);
  const [contestadas, contarContestada] = useState(0);
  const [todas, verTodas] = useState(false);
  const contestar = async (clave: string, accion: () => Promise<unknown>, exito: string) => {
    decidir(clave);
    const hecho = await hacerConAviso(accion, exito);
    if (hecho) await Promise.all([releer(), alCambiar?.()]);
    decidir(null);
    contarContestada((antes) => antes + 1);
  };
  useEffect(() => {
    if (contestadas > 0) recogerElFoco(lista.current?.querySelector("button") ?? undefined);
  }, [contestadas]);

  if (!propuestas) return null;
  if (propuestas.length === 0) return vacio ? <p className={estilos.nota}>{vacio}</p> : null;
  const cuantas = todas || propuestas.length <= CABEN ? propuestas.length : CABEN - 1;
  return (
    <section className={estilos.propuestas}>
      <header className={estilos.cabecera}>
        <h3>{props.titulo ?? "Te propongo estas tareas"}</h3>
        <p className={estilos.nota}>
          Salen de reglas, sin inteligencia artificial y sin coste. Ninguna se apunta sola.
        </p>
      </header>
      <ul ref={lista}>
        {propuestas.slice(0, cuantas).map((propuesta) => (
          <Propuesta
            key={propuesta.clave}
            propuesta={propuesta}
            compacta={compacta}
            decidiendo={decidiendo === propuesta.clave}
            contestar={contestar}
          />
        ))}
      </ul>
      {propuestas.length > cuantas && (
        <Boton variante="fantasma" tamano="sm" icono="abajo" aRas="principio" onClick={() => verTodas(true)}>
          Ver {contar(propuestas.length - cuantas, "propuesta", "propuestas")} más
        </Boton>
      )}
    </section>
  );
}

interface PropsDePropuesta {
  readonly propuesta: PropuestaDeTarea;
  readonly compacta: boolean;
  readonly decidiendo: boolean;
  readonly contestar: (clave: string, accion: () => Promise<unknown>, exito: string) => Promise<void>;
}

function Propuesta({ propuesta, compacta, decidiendo, contestar }: PropsDePropuesta) {
  const { clave, de, titulo, porque, vence_en, asignatura_color } = propuesta;
  const hoy = AlmacenDeHoy((dia) => dia.hoy);
  const alDescartar =
    de === "aviso"
      ? "Descartada. Este aviso no te la volverá a proponer."
      : "Descartada. No volverá a salir, salvo que el evento cambie de día.";
  return (
    <li className={estilos.propuesta}>
      {!compacta && asignatura_color && <PuntoDeColor color={asignatura_color} tam={10} />}
      <div className={estilos.textos}>
        <p>{titulo}</p>
        {!compacta && <p className={estilos.nota}>{porque}</p>}
      </div>
      {!compacta && <Insignia>{origenesDePropuesta[de]}</Insignia>}
      <span className={estilos.vence}>{rotularParaCuando(vence_en, hoy)}</span>
      <div className={estilos.botones}>
        <Boton
          tamano="sm"
          icono="mas"
          cargando={decidiendo}
          aria-label={`Apuntarla: ${titulo}`}
          onClick={() => void contestar(clave, () => orvela.tareas.aceptarPropuesta(clave), "Apuntada en Tareas.")}
        >
          Apuntarla
        </Boton>
        <Boton
          variante="fantasma"
          tamano="sm"
          disabled={decidiendo}
          aria-label={`Descartar: ${titulo}`}
          onClick={() => void contestar(clave, () => orvela.tareas.descartarPropuesta(clave), alDescartar)}
        >
          Descartar
        </Boton>
      </div>
    </li>
  );
}
