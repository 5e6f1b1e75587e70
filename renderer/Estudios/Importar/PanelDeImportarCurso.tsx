import { useEffect, useEffectEvent, useRef } from "react";
import { AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { Boton, Dialogo } from "../../kit/index.ts";
import { CifrasDelFichero } from "./CifrasDelFichero.tsx";
import { ContenidoDelFichero } from "./ContenidoDelFichero.tsx";
import { ListaConTitulo } from "./ListaConTitulo.tsx";
import estilos from "./PanelDeImportarCurso.module.css";
import { usarImportacion } from "./usarImportacion.ts";
import { ZonaDeSoltar } from "./ZonaDeSoltar.tsx";

interface Props {
  readonly abierto: boolean;
  /** El testigo de un fichero soltado en la ventana, que se mira nada más abrir. */
  readonly soltado: string | null;
  readonly alCerrar: () => void;
  /** El curso ya está dentro y es el activo; el diálogo sigue abierto para decir qué ha entrado. */
  readonly alImportar: () => unknown;
}

export function PanelDeImportarCurso({ abierto, soltado, alCerrar, alImportar }: Props) {
  const { eleccion, resultado, ocupado, elegir, importar, olvidar } = usarImportacion(alImportar);
  const cuerpo = useRef<HTMLDivElement>(null);
  const eligiendo = ocupado === "eligiendo";

  const mirar = useEffectEvent((testigo: string) => void elegir(testigo));
  useEffect(() => {
    if (soltado === null) return;
    AlmacenDeNavegacion.getState().atender("estudios");
    mirar(soltado);
  }, [soltado]);

  // El botón que se acaba de pulsar ya no está: el foco va a lo que hay que leer ahora.
  useEffect(() => {
    if (eleccion || resultado) cuerpo.current?.focus();
  }, [eleccion, resultado]);

  const cerrar = () => {
    olvidar();
    alCerrar();
  };

  return (
    <Dialogo
      abierto={abierto}
      titulo="Importar un curso"
      descripcion="Un temario que ya está escrito fuera —con sus apuntes, sus preguntas y sus exámenes— en un solo fichero."
      alCerrar={cerrar}
      pie={
        resultado ? (
          <Boton onClick={cerrar}>Cerrar</Boton>
        ) : (
          <>
            <Boton variante="fantasma" onClick={cerrar}>
              Cancelar
            </Boton>
            {eleccion?.trae && (
              <Boton variante="primario" cargando={ocupado === "importando"} onClick={() => void importar()}>
                Meterlo en ORVELA
              </Boton>
            )}
          </>
        )
      }
    >
      <ZonaDeSoltar ref={cuerpo} alSoltar={(testigo) => void elegir(testigo)}>
        {resultado ? (
          <ContenidoDelFichero resultado={resultado} />
        ) : eleccion === null ? (
          <>
            <p>
              El fichero tiene que ser un curso de ORVELA en formato JSON. No se importa nada hasta que veas qué trae.
            </p>
            <div className={estilos.elegir}>
              <Boton icono="mas" cargando={eligiendo} onClick={() => void elegir()}>
                Elegir el fichero
              </Boton>
              <p>o suéltalo aquí</p>
            </div>
          </>
        ) : eleccion.trae ? (
          <>
            <CifrasDelFichero trae={eleccion.trae} />
            <Boton variante="fantasma" tamano="sm" aRas="principio" cargando={eligiendo} onClick={() => void elegir()}>
              Elegir otro fichero
            </Boton>
          </>
        ) : (
          <>
            <ListaConTitulo titulo="Ese fichero no se puede importar" lineas={eleccion.reparos} />
            <Boton cargando={eligiendo} onClick={() => void elegir()}>
              Elegir otro
            </Boton>
          </>
        )}
      </ZonaDeSoltar>
    </Dialogo>
  );
}
