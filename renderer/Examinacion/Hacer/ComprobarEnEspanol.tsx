import { Boton, Esqueleto } from "../../kit/index.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import { GrupoDeRespuestas } from "../../piezas/respuestas/index.ts";
import type { VersionEnEspanol } from "./examenEnMarcha.ts";
import estilos from "./Pregunta.module.css";

interface Props {
  readonly version: VersionEnEspanol | "llegando" | undefined;
  readonly ocupado: boolean;
  readonly alPedirla: () => void;
  /** Nada para seguir sin comprobarla. */
  readonly alContestar: (opcion: number | null) => void;
}

/** Una pregunta contestada en inglés: hasta comprobarla en español no se sabe si falló el idioma o el tema. */
export function ComprobarEnEspanol({ version, ocupado, alPedirla, alContestar }: Props) {
  if (version === "llegando") {
    return (
      <div role="status" className={estilos.resultado}>
        <p>Buscando la versión en español…</p>
        <Esqueleto alto={120} />
      </div>
    );
  }
  if (version) {
    return (
      <div className={estilos.resultado}>
        <p className="nota">En español. Se contesta una vez.</p>
        <p className={estilos.enunciado}>
          <TextoConFormulas texto={version.enunciado} />
        </p>
        <GrupoDeRespuestas
          definitiva
          soloArribaYAbajo
          etiqueta={{ texto: "Opciones en español" }}
          opciones={version.opciones}
          elegida={null}
          cerrada={ocupado}
          alElegir={alContestar}
        />
      </div>
    );
  }
  return (
    <div role="status" className={estilos.resultado}>
      <p className={estilos.veredicto}>Respuesta guardada. ¿La compruebas en español?</p>
      <p>
        Contéstala también en español y después verás cómo te ha ido. Bien en los dos idiomas cuenta como acierto; mal
        en español, como fallo; mal sólo en inglés, es el idioma y no cuenta. Si sigues sin comprobarla, no cuenta ni a
        favor ni en contra.
      </p>
      <div className="fila">
        <Boton variante="primario" onClick={alPedirla}>
          Contestarla también en español
        </Boton>
        <Boton cargando={ocupado} onClick={() => alContestar(null)}>
          Seguir sin comprobar
        </Boton>
      </div>
    </div>
  );
}
