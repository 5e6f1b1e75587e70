import { useEffect, useRef, useState } from "react";
import type { Hito, RumboGuardado, VistaDelRumbo } from "../../../bridge/contrato/rumbo.ts";
import { AlmacenDelCurso, hacerConAviso } from "../../almacenes/index.ts";
import { Boton, Dialogo, Losa, usarLectura } from "../../kit/index.ts";
import { recogerElFoco, usarDialogoDe } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { abrirCharla, cerrarCharla, usarCharla } from "./charla.ts";
import { ChatDeOrientacion } from "./ChatDeOrientacion.tsx";
import { FichaDeParada } from "./FichaDeParada.tsx";
import { decirPorDondeVa } from "./frasesDelRumbo.ts";
import { RecorridoDelRumbo } from "./RecorridoDelRumbo.tsx";
import estilos from "./Rumbo.module.css";

const TITULO = "¿A dónde va esto?";

const leerRumbo = async () => ({
  rumbo: await orvela.rumbo.ver(),
  anteriores: await orvela.rumbo.anteriores().catch(() => []),
});

/** A dónde lleva lo que se estudia: el recorrido, o con quién trazarlo. */
export function Rumbo() {
  const { datos, fallo, releer, recargar } = usarLectura(leerRumbo);
  const [reintentando, ponerReintentando] = useState(false);
  const curso = AlmacenDelCurso(({ activo }) => activo);
  // Cerrar un curso marca su parada, y abrir otro cambia con cuál se puede enlazar.
  useEffect(recargar, [curso, recargar]);

  const reintentar = async () => {
    ponerReintentando(true);
    await releer();
    ponerReintentando(false);
  };

  if (fallo !== null || reintentando) {
    return (
      <Losa
        titulo={TITULO}
        ayuda="El camino desde donde estás hasta lo que quieres ser, con las metas por orden. Se traza una vez y se puede volver a trazar cuando cambies de idea."
      >
        <div className={estilos.cuerpo}>
          <p>No se ha podido leer tu recorrido. Sigue guardado: esto es un fallo al leerlo.</p>
          <div>
            <Boton tamano="sm" cargando={reintentando} onClick={() => void reintentar()}>
              Volver a intentarlo
            </Boton>
          </div>
        </div>
      </Losa>
    );
  }
  return datos?.rumbo ? (
    <RumboTrazado rumbo={datos.rumbo} anteriores={datos.anteriores} alCambiar={recargar} />
  ) : (
    <SinTrazar porLeer={datos === null} alCrear={recargar} />
  );
}

interface PropsSinTrazar {
  /** Aún no se sabe si hay recorrido: guarda su sitio sin verse, o al llegar alargaría la página. */
  readonly porLeer: boolean;
  readonly alCrear: () => void;
}

function SinTrazar({ porLeer, alCrear }: PropsSinTrazar) {
  const [charla] = usarCharla();
  const trazar = useRef<HTMLButtonElement>(null);
  return (
    <Losa
      titulo={TITULO}
      className={porLeer ? estilos.porLeer : undefined}
      accion={
        charla === null && (
          <Boton ref={trazar} tamano="sm" onClick={abrirCharla}>
            Trazar el camino
          </Boton>
        )
      }
    >
      <div className={estilos.cuerpo}>
        <p>
          Lo que estudias hoy lleva a algún sitio. Si no tienes claro a cuál —o si sabes lo que quieres hacer pero no
          por dónde se llega— puedo trazarlo: qué hace falta, en qué orden y cuánto es.
        </p>
        {charla && !porLeer && (
          <ChatDeOrientacion
            alCrear={alCrear}
            alCerrar={() => {
              cerrarCharla();
              queueMicrotask(() => recogerElFoco(trazar.current));
            }}
          />
        )}
      </div>
    </Losa>
  );
}

interface PropsDelTrazado {
  readonly rumbo: VistaDelRumbo;
  readonly anteriores: readonly Pick<RumboGuardado, "id" | "meta">[];
  readonly alCambiar: () => void;
}

function RumboTrazado({ rumbo, anteriores, alCambiar }: PropsDelTrazado) {
  const [charla] = usarCharla();
  const ficha = usarDialogoDe<Hito>();
  const volverA = async (id: number) => {
    if (await hacerConAviso(() => orvela.rumbo.activar(id))) alCambiar();
  };
  const descartadas = rumbo.hitos.filter(({ estado }) => estado === "descartado");
  const conRequisito = rumbo.hitos.filter(({ ademas, estado }) => ademas && estado !== "hecho");
  return (
    <Losa
      titulo={rumbo.meta}
      pie={decirPorDondeVa(rumbo)}
      accion={
        <Boton variante="fantasma" tamano="sm" onClick={abrirCharla}>
          Cambiar de rumbo
        </Boton>
      }
    >
      <div className={estilos.cuerpo}>
        <RecorridoDelRumbo hitos={rumbo.hitos} alPulsar={ficha.abrir} />
        {descartadas.length > 0 && (
          <div className={`fila ${estilos.conNombres}`}>
            <p className="nota">No las vas a hacer</p>
            {descartadas.map((parada) => (
              <Boton key={parada.id} variante="fantasma" tamano="sm" onClick={() => ficha.abrir(parada)}>
                {parada.nombre}
              </Boton>
            ))}
          </div>
        )}
        {anteriores.length > 0 && (
          <div className={`fila ${estilos.conNombres}`}>
            <p className="nota">Recorridos anteriores</p>
            {anteriores.map(({ id, meta }) => (
              <Boton key={id} variante="fantasma" tamano="sm" onClick={() => void volverA(id)}>
                {meta}
              </Boton>
            ))}
          </div>
        )}
        {conRequisito.map(({ id, nombre, ademas }) => (
          <p key={id} className="nota">
            {nombre}: {ademas}
          </p>
        ))}
      </div>
      <Dialogo abierto={ficha.abierto} titulo={ficha.cosa?.nombre ?? ""} alCerrar={ficha.cerrar}>
        {ficha.cosa && (
          <FichaDeParada
            parada={ficha.cosa}
            cursoAbierto={rumbo.cursoAbierto}
            alCambiar={() => {
              ficha.cerrar();
              alCambiar();
            }}
          />
        )}
      </Dialogo>
      <Dialogo
        abierto={charla !== null}
        titulo="Trazar otro camino"
        descripcion="El recorrido que tienes ahora se guarda. Cambiar de idea no borra por dónde has pasado."
        ancho="lg"
        alCerrar={cerrarCharla}
      >
        <ChatDeOrientacion alCrear={alCambiar} alCerrar={cerrarCharla} />
      </Dialogo>
    </Losa>
  );
}
