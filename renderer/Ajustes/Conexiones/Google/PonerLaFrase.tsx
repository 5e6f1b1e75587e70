import { type FormEvent, useState } from "react";
import { hacerConAviso } from "../../../almacenes/index.ts";
import { Boton, CampoDeTexto } from "../../../kit/index.ts";
import { Casilla } from "../../../piezas/index.ts";
import { orvela } from "../../../puente.ts";
import { Alerta } from "../../Alerta.tsx";
import comunes from "../../losas.module.css";
import estilos from "../Conexiones.module.css";
import type { PropsDeFrase } from "./QuitarLaFrase.tsx";

const MINIMO = 12;
const SIN_ESCRIBIR = { actual: "", nueva: "", otraVez: "" };

interface Props extends PropsDeFrase {
  /** Ya hay una, y hace falta para cambiarla. */
  readonly cifrada: boolean;
}

export function PonerLaFrase({ cifrada, alAcabar, alDejarlo }: Props) {
  const [escrito, escribir] = useState(SIN_ESCRIBIR);
  const [entendido, ponerEntendido] = useState(false);
  const [ocupado, ponerOcupado] = useState(false);
  const [reparo, ponerReparo] = useState<string | null>(null);

  const poner = async (suceso: FormEvent) => {
    suceso.preventDefault();
    if (ocupado) return;
    const { actual, nueva, otraVez } = escrito;
    if (nueva.trim().length < MINIMO) return ponerReparo("La frase tiene que tener al menos 12 caracteres.");
    if (nueva !== otraVez) return ponerReparo("Las dos frases no son la misma.");
    ponerOcupado(true);
    ponerReparo(null);
    const hecho = await hacerConAviso(
      () => orvela.copias.ponerFrase(nueva, actual),
      "Frase puesta. Las próximas copias suben cifradas.",
    );
    ponerOcupado(false);
    if (hecho) await alAcabar();
  };
  const campo = (cual: keyof typeof SIN_ESCRIBIR, etiqueta: string) => (
    <CampoDeTexto
      type="password"
      autoComplete={cual === "actual" ? "off" : "new-password"}
      etiqueta={etiqueta}
      value={escrito[cual]}
      onChange={({ currentTarget: { value } }) => {
        escribir({ ...escrito, [cual]: value });
        ponerReparo(null);
      }}
    />
  );

  return (
    <form className={estilos.formulario} onSubmit={(suceso) => void poner(suceso)}>
      <p className={estilos.ojo}>
        <strong>Si olvidas la frase, esas copias no se pueden abrir.</strong> No hay forma de recuperarla: ORVELA no la
        guarda en ningún sitio, y sin ella una copia cifrada no la abre nadie. Apúntala donde tengas lo que no se puede
        perder. Si la cambias, las copias de antes siguen pidiendo la de antes.
      </p>
      {cifrada && campo("actual", "La frase de ahora")}
      <div className={estilos.campos}>
        {campo("nueva", cifrada ? "La frase nueva (12 caracteres o más)" : "Frase (12 caracteres o más)")}
        {campo("otraVez", "Otra vez")}
      </div>
      {reparo !== null && <Alerta>{reparo}</Alerta>}
      <Casilla puesta={entendido} alCambiar={ponerEntendido}>
        Entiendo que, si olvido esta frase, las copias cifradas con ella no se pueden abrir.
      </Casilla>
      <div className="fila">
        <Boton type="submit" variante="primario" cargando={ocupado} disabled={!entendido}>
          Cifrar las copias con esta frase
        </Boton>
        <Boton variante="fantasma" disabled={ocupado} onClick={alDejarlo}>
          Dejarlo
        </Boton>
      </div>
      <p className={comunes.nota}>
        En este ordenador no se queda la frase, sino la llave que sale de ella, cifrada con el llavero del sistema: así
        la copia de cada semana se cifra sin preguntarte. La copia que se guarda aquí, en «Volver atrás», no va cifrada,
        como el resto de tus datos.
      </p>
    </form>
  );
}
