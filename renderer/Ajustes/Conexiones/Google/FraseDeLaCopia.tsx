import { useCallback, useState } from "react";
import { Boton, Insignia, usarLectura } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import { Alerta } from "../../Alerta.tsx";
import comunes from "../../losas.module.css";
import { ComprobarLaFrase } from "./ComprobarLaFrase.tsx";
import estilos from "../Conexiones.module.css";
import { PonerLaFrase } from "./PonerLaFrase.tsx";
import { QuitarLaFrase } from "./QuitarLaFrase.tsx";
import { usarFocoAlCambiar } from "../usarFocoAlCambiar.ts";

/** Con qué se cifra lo que sube a Drive. */
export function FraseDeLaCopia() {
  const { datos, fallo, releer } = usarLectura(useCallback(() => orvela.copias.cifrado(), []));
  const [abierto, ponerAbierto] = useState<"poner" | "quitar" | null>(null);
  const sitio = usarFocoAlCambiar(abierto, "input, button");
  const cifrada = datos?.cifrada ?? false;

  const alAcabar = async () => {
    await releer();
    ponerAbierto(null);
  };
  return (
    <div className={`${comunes.grupo} ${estilos.raya}`}>
      <h4 className={`${comunes.titulo} fila`}>
        Cifrar la copia con una frase
        {datos && (
          <Insignia tono={cifrada ? "acento" : "neutro"}>{cifrada ? "Sube cifrada" : "Sube sin cifrar"}</Insignia>
        )}
      </h4>
      <p className={comunes.nota}>
        Sin frase, quien entre en tu Google puede abrir la copia. Con frase, la copia sale de tu ordenador cifrada, y
        sin la frase no la abre nadie: ni Google, ni quien entre en tu cuenta, ni tú.
      </p>
      {fallo !== null && <Alerta>{fallo}</Alerta>}
      {cifrada && (
        <p className={comunes.nota}>
          Para cambiarla o quitarla hay que escribir la de ahora: así nadie que se siente delante de ORVELA abierta
          puede quitarla o poner una suya.
        </p>
      )}
      <div ref={sitio} className={comunes.grupo}>
        {abierto === "poner" && (
          <PonerLaFrase cifrada={cifrada} alAcabar={alAcabar} alDejarlo={() => ponerAbierto(null)} />
        )}
        {abierto === "quitar" && <QuitarLaFrase alAcabar={alAcabar} alDejarlo={() => ponerAbierto(null)} />}
        {abierto === null && (
          <div className="fila">
            <Boton tamano="sm" onClick={() => ponerAbierto("poner")}>
              {cifrada ? "Cambiar la frase" : "Poner una frase"}
            </Boton>
            {cifrada && (
              <Boton tamano="sm" variante="fantasma" onClick={() => ponerAbierto("quitar")}>
                Dejar de cifrar
              </Boton>
            )}
          </div>
        )}
        {abierto === null && cifrada && <ComprobarLaFrase />}
      </div>
    </div>
  );
}
