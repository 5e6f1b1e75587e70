import { useCallback, useEffect, useRef, useState } from "react";
import { AlmacenDelProveedorDeIA, pedirConAviso } from "../../almacenes/index.ts";
import { Boton, CampoDeTexto, Esqueleto, usarLectura } from "../../kit/index.ts";
import { AvisoDeModoDegradado, recogerElFoco } from "../../piezas/index.ts";
import { FaltaLaInteligencia, usarInteligencia } from "../../piezas/redaccion/index.ts";
import { orvela } from "../../puente.ts";
import {
  AlmacenDeLaCharla,
  type Charla,
  CHARLA_NUEVA,
  esperaRespuesta,
  preguntar,
  quedarseCon,
  sePuedePreguntar,
  usarCharla,
} from "./charla.ts";
import { PropuestaDeRumbo } from "./PropuestaDeRumbo.tsx";
import estilos from "./Rumbo.module.css";

const PARA_ORIENTAR = ["orientar"] as const;

const ponerALaVista = (pieza: HTMLElement | null) => pieza?.scrollIntoView({ block: "nearest" });

interface Props {
  readonly alCrear: () => void;
  readonly alCerrar: () => void;
}

export function ChatDeOrientacion({ alCrear, alCerrar }: Props) {
  const [enPantalla, poner] = usarCharla();
  const { ocupada, fallo } = AlmacenDeLaCharla();
  const inteligencia = usarInteligencia(PARA_ORIENTAR);
  const campo = useRef<HTMLTextAreaElement>(null);
  useEffect(() => {
    recogerElFoco(campo.current);
    if (campo.current?.matches(":focus")) ponerALaVista(campo.current.form); // debajo de la bienvenida casi no se ve
  }, []);

  // Al cerrarse, la última se sigue viendo mientras el diálogo se va.
  const [charla, ponerUltima] = useState<Charla>(enPantalla ?? CHARLA_NUEVA);
  if (enPantalla && enPantalla !== charla) ponerUltima(enPantalla);
  const cambiar = (cambios: Partial<Charla>) => poner((antes) => antes && { ...antes, ...cambios });
  const { cuenta, anos, terminadas, contestado } = charla;
  const preguntando = ocupada === "preguntando";
  const leToca = esperaRespuesta(charla) && !preguntando;

  const respuesta = useRef<HTMLDivElement>(null);
  const mandar = async () => {
    await preguntar();
    if (AlmacenDeLaCharla.getState().fallo !== null) return; // se dice arriba
    ponerALaVista(respuesta.current);
    if (respuesta.current?.dataset["pregunta"]) campo.current?.focus();
  };

  return (
    <form
      className={estilos.cuerpo}
      onSubmit={(suceso) => {
        suceso.preventDefault();
        void mandar();
      }}
    >
      <p className={estilos.entrada}>
        Cuéntame qué te gustaría estar haciendo. No hace falta que sepas el nombre de la carrera: con «trabajar con
        niños en un hospital» me vale.
      </p>
      <FaltaLaInteligencia inteligencia={inteligencia} para="trazar el camino" />
      {fallo && (
        <p ref={ponerALaVista} role="alert" className={estilos.fallo}>
          {fallo}
        </p>
      )}
      <CampoDeTexto
        multilinea
        rows={3}
        ref={campo}
        etiqueta="Qué quieres hacer"
        placeholder={leToca ? undefined : "Quiero dedicarme a…"}
        maxLength={4000}
        value={cuenta}
        onChange={({ target }) => cambiar({ cuenta: target.value })}
      />
      <div className={estilos.corto}>
        <CampoDeTexto
          etiqueta="Años que tienes"
          inputMode="numeric"
          placeholder="25"
          ayuda="Sin esto no puedo usar las vías por edad."
          value={anos}
          onChange={({ target }) => cambiar({ anos: target.value.replace(/\D/g, "").slice(0, 2) })}
        />
      </div>
      <LoTerminado terminadas={terminadas} alCambiar={(nuevas) => cambiar({ terminadas: nuevas })} />
      <AvisoDeModoDegradado funcion="orientar" refresco={preguntando} />
      <div className={`fila ${estilos.conNombres}`}>
        <Boton
          type="submit"
          variante="primario"
          cargando={preguntando}
          disabled={!preguntando && (ocupada !== null || !sePuedePreguntar(charla))}
        >
          {esperaRespuesta(charla) ? "Contestar" : "Ver por dónde se va"}
        </Boton>
        <Boton variante="fantasma" disabled={ocupada !== null} onClick={alCerrar}>
          Ahora no
        </Boton>
      </div>
      {inteligencia.estado === "lista" && <LoQueSale />}
      <div ref={respuesta} role="status" data-pregunta={leToca || undefined} className={estilos.respuesta}>
        {preguntando && <p>Buscando por dónde se llega…</p>}
        {contestado && !preguntando && (
          <PropuestaDeRumbo
            orientacion={contestado.orientacion}
            creando={typeof ocupada === "number" ? ocupada : null}
            ocupada={ocupada !== null}
            alElegir={(opcion, i) => void quedarseCon(opcion, i).then((creado) => creado && alCrear())}
          />
        )}
      </div>
    </form>
  );
}

interface PropsDeLoTerminado {
  readonly terminadas: readonly string[];
  readonly alCambiar: (terminadas: readonly string[]) => void;
}

function LoTerminado({ terminadas, alCambiar }: PropsDeLoTerminado) {
  const { datos: etapas } = usarLectura(useCallback(() => pedirConAviso(() => orvela.rumbo.etapas()), []));
  return (
    <fieldset className={estilos.terminado}>
      <legend>¿Qué tienes terminado ya?</legend>
      {etapas ? (
        <div className={`fila ${estilos.conNombres}`}>
          {etapas
            .filter(({ familia }) => familia !== "oposicion")
            .map(({ clave, nombre }) => {
              const puesta = terminadas.includes(clave);
              return (
                <Boton
                  key={clave}
                  tamano="sm"
                  activo={puesta}
                  onClick={() =>
                    alCambiar(puesta ? terminadas.filter((otra) => otra !== clave) : [...terminadas, clave])
                  }
                >
                  {nombre}
                </Boton>
              );
            })}
        </div>
      ) : (
        <Esqueleto alto={72} />
      )}
    </fieldset>
  );
}

function LoQueSale() {
  const { nombre, esLocal } = AlmacenDelProveedorDeIA();
  return (
    <p className="nota">
      {esLocal
        ? "Al pulsar lo lee el modelo de tu propio ordenador: no sale nada a internet."
        : `Al pulsar se manda a ${nombre} lo que has escrito aquí, tu edad y lo que ya tienes terminado. Nada más. Cuesta unos céntimos.`}
    </p>
  );
}
