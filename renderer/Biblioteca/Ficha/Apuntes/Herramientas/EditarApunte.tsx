import { useState } from "react";
import type { Apunte, FormatoDeApunte } from "../../../../../bridge/contrato/apuntes.ts";
import { LARGO_MAXIMO_DE_UN_APUNTE } from "../../../../../comun/material/limites.ts";
import { AlmacenDeAvisos, AlmacenDeBorradores, limpiarError, usarBorrador } from "../../../../almacenes/index.ts";
import { Boton, CampoDeTexto, Dialogo } from "../../../../kit/index.ts";
import { orvela } from "../../../../puente.ts";
import estilos from "../apuntes.module.css";

const COMO_SE_ESCRIBE: Readonly<Record<FormatoDeApunte, string>> = {
  markdown:
    "Es Markdown: los `#` son títulos, los `-` viñetas y los `**` negrita. Al guardar, este apunte queda marcado como tuyo, y entonces rehacer los apuntes con la inteligencia escribe los nuevos AL LADO: lo que has escrito tú no se pisa nunca.",
  markmap:
    "Es el texto del mapa: cada `#` es una rama y cada `-` una hoja que cuelga de ella. Al guardar queda marcado como tuyo. Si después vuelves a crear el esquema, el nuevo pasa a ser el de ahora y éste queda como la versión anterior, que se sigue pudiendo abrir.",
  mermaid:
    "Es el código del diagrama, en Mermaid: si se rompe la forma de una línea, el dibujo no sale. Al guardar queda marcado como tuyo. Si después vuelves a crear el esquema, el nuevo pasa a ser el de ahora y éste queda como la versión anterior, que se sigue pudiendo abrir.",
};

interface Props {
  readonly apunte: Apunte;
  readonly alCambiar: () => Promise<void>;
}

/** Lo que se escribe aquí no se pierde con nada, y lo que se dejó a medias se anuncia. */
export function EditarApunte({ apunte, alCambiar }: Props) {
  const clave = `apunte:${apunte.id}:${apunte.creado_en}`;
  const aMedias = AlmacenDeBorradores(({ borradores }) => clave in borradores);
  const [abierto, abrir] = useState(false);
  return (
    <>
      <Boton icono="lapiz" onClick={() => abrir(true)}>
        {aMedias && !abierto ? "Seguir editándolo" : "Editarlo"}
      </Boton>
      {aMedias && !abierto && (
        <p role="status" className={estilos.nota}>
          Tienes cambios sin guardar en este apunte.
        </p>
      )}
      <Editor apunte={apunte} clave={clave} abierto={abierto} alCerrar={() => abrir(false)} alCambiar={alCambiar} />
    </>
  );
}

interface PropsDelEditor extends Props {
  readonly clave: string;
  readonly abierto: boolean;
  readonly alCerrar: () => void;
}

function Editor({ apunte, clave, abierto, alCerrar, alCambiar }: PropsDelEditor) {
  const { id, titulo, contenido_md, formato } = apunte;
  const [texto, escribir, olvidar] = usarBorrador(clave, contenido_md);
  const [guardando, ponerGuardando] = useState(false);
  const [error, ponerError] = useState<string | null>(null);
  const [saliendo, ponerSaliendo] = useState(false);
  const vacio = texto.trim() === "";
  const sinCambios = texto === contenido_md;

  const cerrar = () => {
    olvidar();
    ponerError(null);
    ponerSaliendo(false);
    alCerrar();
  };
  const dejarlo = () => {
    if (guardando) return;
    if (sinCambios) cerrar();
    else ponerSaliendo(true);
  };
  const guardar = async () => {
    if (guardando) return;
    ponerGuardando(true);
    ponerError(null);
    try {
      await orvela.apuntes.guardar(id, { contenido_md: texto });
      await alCambiar();
      cerrar();
      AlmacenDeAvisos.getState().mostrar("Apunte guardado. Queda marcado como tuyo.");
    } catch (fallo) {
      ponerError(limpiarError(fallo));
    }
    ponerGuardando(false);
  };

  return (
    <>
      <Dialogo
        abierto={abierto}
        ancho="lg"
        titulo={`Editar ${titulo}`}
        ayudaDe="biblioteca-editar-apunte"
        alCerrar={dejarlo}
        pie={
          <>
            <Boton variante="fantasma" onClick={dejarlo}>
              Dejarlo
            </Boton>
            <Boton
              variante="primario"
              cargando={guardando}
              disabled={vacio || sinCambios}
              onClick={() => void guardar()}
            >
              Guardar
            </Boton>
          </>
        }
      >
        <div className={`columna-12 ${estilos.editor}`}>
          <p className={estilos.nota}>
            {COMO_SE_ESCRIBE[formato]
              .split("`")
              .map((trozo, i) => (i % 2 === 0 ? trozo : <code key={i}>{trozo}</code>))}
          </p>
          <CampoDeTexto
            multilinea
            rows={20}
            maxLength={LARGO_MAXIMO_DE_UN_APUNTE}
            etiqueta="El apunte"
            etiquetaOculta
            value={texto}
            onChange={({ target }) => escribir(target.value)}
          />
          {vacio ? (
            <p className={estilos.nota}>
              Un apunte vacío no se guarda. Si lo que quieres es quitarlo, se borra desde arriba, con «Borrar».
            </p>
          ) : (
            sinCambios && (
              <p className={estilos.nota}>Todavía no has cambiado nada: sin cambios no se marca como tuyo.</p>
            )
          )}
          {error && (
            <p role="alert" className={estilos.fallo}>
              No se ha guardado. {error}
            </p>
          )}
        </div>
      </Dialogo>
      <Dialogo
        abierto={abierto && saliendo}
        ancho="sm"
        titulo="Dejar la edición"
        alCerrar={() => ponerSaliendo(false)}
        pie={
          <>
            <Boton variante="fantasma" onClick={() => ponerSaliendo(false)}>
              Seguir editando
            </Boton>
            <Boton variante="peligro" onClick={cerrar}>
              Tirar los cambios
            </Boton>
          </>
        }
      >
        <p>Lo que has cambiado en este apunte no está guardado. Si lo dejas ahora, se pierde.</p>
      </Dialogo>
    </>
  );
}
