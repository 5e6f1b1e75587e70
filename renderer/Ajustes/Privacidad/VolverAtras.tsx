/*
 * Shows the backup copies there are and opens one at a time to tell what it brings. The list is
 * read through the bridge; picking a row, or finding a file on the computer, goes through mirar,
 * which keeps one request going at a time and stores its answer in elegida. That answer decides
 * what appears below the list: a form for the phrase while pideFrase is true, the contents once it
 * is false. The form sends the phrase back along the same path, so a good answer replaces the form
 * with the contents.
 */
import { type FormEvent, useCallback, useState } from "react";
import type { CopiaLocal, CopiaQuePideFrase, InformeDeCopia } from "../../../bridge/contrato/copias.ts";
import { formatearTamano } from "../../../comun/texto/numeros.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { Boton, CampoDeTexto, enfocar, Esqueleto, Insignia, Losa, usarLectura } from "../../kit/index.ts";
import { NoSeHaLeido } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../losas.module.css";
import { NOCHE_APAGADA } from "../nocheApagada.ts";
import { ContenidoDeLaCopia } from "./ContenidoDeLaCopia.tsx";
import estilos from "./VolverAtras.module.css";

/**
 * Ties an answer to the id it was asked with, since the second request, the one with the phrase,
 * needs that id again. pideFrase in trae tells the two shapes apart.
 */
interface Elegida {
  readonly id: string;
  readonly trae: InformeDeCopia | CopiaQuePideFrase;
}

/** Las copias de seguridad que hay, lo que trae cada una y cómo volver a ella. */
export function VolverAtras() {
  const { datos: copias, fallo, recargar } = usarLectura(useCallback(() => orvela.copias.listar(), []));
  const { datos: sistema } = usarLectura(useCallback(() => orvela.sistema.estado(), []));
  // Until the system state has been read this counts as false, so the text speaks of the weekly
  // copy and no notice is shown.
  const sinLaDeLaSemana = sistema?.copia.apagada ?? false;
  const [elegida, elegir] = useState<Elegida | null>(null);
  // Holds what is being looked at: the id of a copy, "fichero" while searching the computer, or
  // null when idle. The same value blocks a second request and tells which button or row shows
  // itself as busy.
  const [mirando, ponerMirando] = useState<string | null>(null);

  /** Con una copia grande tarda unos segundos. Si no se puede, sigue a la vista la de antes. */
  const mirar = async (que: string, pedir: () => Promise<Elegida | null>) => {
    // A click that arrives while another look is going on is dropped, not queued; otherwise two
    // answers could land out of order and the slower one would win.
    if (mirando !== null) return false;
    ponerMirando(que);
    const nueva = await pedirConAviso(pedir, undefined, "mirar una copia");
    ponerMirando(null);
    if (nueva) elegir(nueva);
    return Boolean(nueva);
  };
  // The first look goes without frase. If the answer asks for one, the form calls this again with
  // the same id, and the new answer takes the place of the old in elegida.
  const mirarLaCopia = (id: string, frase?: string) =>
    mirar(id, async () => ({ id, trae: await orvela.copias.mirar(id, frase) }));
  const buscar = () =>
    mirar("fichero", async () => {
      const trae = await orvela.copias.elegir();
      // A null answer passes straight through, so mirar leaves the current choice alone; otherwise
      // the id comes from the report itself, as there is no row to take it from.
      return trae && { id: trae.id, trae };
    });
  const volverAMirar = () => {
    elegir(null); // una que se buscó en el ordenador ya no está en la lista nueva
    recargar();
  };

  return (
    <Losa
      ancla="ajuste-copias"
      titulo="Volver atrás"
      ayudaDe="volver-atras"
      pie={`ORVELA guarda una copia de tus datos ${sinLaDeLaSemana ? "" : "cada semana, de noche, y otra "}antes de cada cambio importante de la base. Aquí están, con las cuatro últimas de las que suba a Drive, y puedes volver a cualquiera.`}
    >
      <div className="columna-24">
        <div className={comunes.grupo}>
          <div className="fila">
            <Boton tamano="sm" cargando={mirando === "fichero"} onClick={() => void buscar()}>
              Buscar una copia en el ordenador
            </Boton>
            <Boton tamano="sm" variante="fantasma" onClick={volverAMirar}>
              Volver a mirar
            </Boton>
          </div>
          <p className={comunes.nota}>
            Una copia bajada de tu Drive —la que termina en .db.gz, o en .db.gz.cifrada si le pusiste frase— se abre con
            «Buscar una copia en el ordenador», sin descomprimirla antes. De la carpeta de datos de otro ordenador,
            elige «orvela.db» sin sacarlo de ella: lo último que escribiste puede estar en los ficheros de al lado.
            Después, copia lo que hay en su carpeta «medios» a la de este ordenador: son tus documentos, fotos y
            grabaciones.
          </p>
        </div>
        {sinLaDeLaSemana && <p className={estilos.aviso}>{NOCHE_APAGADA}</p>}
        {fallo !== null && <NoSeHaLeido fallo={fallo} alReintentar={recargar} />}
        {copias === null && fallo === null && <Esqueleto alto={120} rotulo="Buscando tus copias" />}
        {copias && (
          <ListaDeCopias
            copias={copias}
            elegida={elegida?.id}
            mirando={mirando}
            alElegir={(id) => void mirarLaCopia(id)}
          />
        )}
        {elegida?.trae.pideFrase === true && (
          <FraseDeLaCopia
            key={elegida.id}
            nombre={elegida.trae.nombre}
            abriendo={mirando === elegida.id}
            alAbrir={(frase) => void mirarLaCopia(elegida.id, frase)}
          />
        )}
        {elegida?.trae.pideFrase === false && (
          <ContenidoDeLaCopia key={elegida.id} id={elegida.id} trae={elegida.trae} />
        )}
      </div>
    </Losa>
  );
}

interface PropsDeLista {
  readonly copias: readonly CopiaLocal[];
  readonly elegida: string | undefined;
  readonly mirando: string | null;
  readonly alElegir: (id: string) => void;
}

/**
 * The null for base leaves out the badge: a row with clase "cifrada" reads «de Drive, cifrada»,
 * one with "base" has none.
 */
const DE_DRIVE = { base: null, comprimida: "de Drive", cifrada: "de Drive, cifrada" } as const;

function ListaDeCopias({ copias, elegida, mirando, alElegir }: PropsDeLista) {
  if (copias.length === 0) {
    return (
      <p className={comunes.nota}>
        Todavía no hay ninguna copia. Se hacen solas antes de cada cambio de versión de la base; si acabas de empezar,
        aún no ha hecho falta ninguna. Para hacer una tú ahora, abre la carpeta de datos en Sistema, en «Diagnóstico»,
        cierra ORVELA y cópiala entera a un disco.
      </p>
    );
  }
  return (
    <ul className={estilos.copias}>
      {copias.map(({ id, nombre, que, cuando, tamano, clase }) => (
        <li key={id}>
          <button
            type="button"
            className={estilos.copia}
            aria-expanded={id === elegida}
            aria-busy={id === mirando || undefined}
            onClick={() => alElegir(id)}
          >
            <span className={estilos.cuando}>{cuando}</span>
            {DE_DRIVE[clase] && <Insignia>{DE_DRIVE[clase]}</Insignia>}
            <span className={estilos.nombre} title={nombre}>
              {id === mirando ? "Mirando qué trae…" : (que ?? nombre)}
            </span>
            <span className={estilos.tamano}>{formatearTamano(tamano)}</span>
          </button>
        </li>
      ))}
    </ul>
  );
}

interface PropsDeFrase {
  readonly nombre: string;
  readonly abriendo: boolean;
  readonly alAbrir: (frase: string) => void;
}

/**
 * The parent mounts this with the copy's id as key, so choosing another copy starts with an empty
 * phrase, while a failed try on the same copy keeps what was typed. The phrase is passed on as
 * written, without trimming; only the empty one is held back, by the disabled button.
 */
function FraseDeLaCopia({ nombre, abriendo, alAbrir }: PropsDeFrase) {
  const [frase, ponerFrase] = useState("");
  const abrir = (suceso: FormEvent) => {
    // Without this the browser would submit the form itself and load the page anew, losing the
    // state of the screen.
    suceso.preventDefault();
    alAbrir(frase);
  };
  return (
    <form className={comunes.caja} onSubmit={abrir}>
      <p>
        «{nombre}» está cifrada. Sin la frase con la que se cifró no se puede ni ver qué trae. Si no la recuerdas, esa
        copia no se puede abrir: no hay otra forma.
      </p>
      <CampoDeTexto
        ref={enfocar}
        type="password"
        autoComplete="off"
        etiqueta="La frase de la copia"
        value={frase}
        onChange={({ currentTarget }) => ponerFrase(currentTarget.value)}
      />
      <div className="fila">
        <Boton type="submit" disabled={frase === ""} cargando={abriendo}>
          Abrir la copia
        </Boton>
      </div>
    </form>
  );
}
