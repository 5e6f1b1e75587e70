import { useId, useState } from "react";
import type { Evento } from "../../../bridge/contrato/eventos.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./EditorDeEvento.module.css";

interface Props {
  readonly evento: number;
  readonly alElegir: () => void;
}

const VERSIONES = [
  {
    cual: "orvela",
    rotulo: "Quedarme con lo de aquí",
    hecho: "Se queda lo de aquí. Sube a Google en la siguiente sincronización.",
  },
  { cual: "google", rotulo: "Quedarme con lo de Google", hecho: "Se queda lo de Google." },
] as const satisfies readonly { readonly cual: Evento["origen"]; readonly rotulo: string; readonly hecho: string }[];

export function ConflictoConGoogle({ evento, alElegir }: Props) {
  const explicacion = useId();
  const [eligiendo, ponerEligiendo] = useState<Evento["origen"] | null>(null);
  const elegir = async ({ cual, hecho }: (typeof VERSIONES)[number]) => {
    if (eligiendo !== null) return;
    ponerEligiendo(cual);
    const elegido = await hacerConAviso(() => orvela.eventos.resolverConflicto(evento, cual), hecho);
    ponerEligiendo(null);
    if (elegido) alElegir();
  };
  return (
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- el foco al abrir: en un botón, un Intro de más elegiría
    <section tabIndex={0} className={estilos.conflicto} aria-label="Sin resolver" aria-describedby={explicacion}>
      <p id={explicacion}>
        Este evento cambió aquí y en tu Google Calendar a la vez. ORVELA no ha elegido: hasta que elijas, ni se sube lo
        de aquí ni se trae lo de allí. Si lo cambias aquí y guardas, eliges lo de aquí.
      </p>
      <div className={estilos.ratos}>
        {VERSIONES.map((version) => (
          <Boton key={version.cual} cargando={eligiendo === version.cual} onClick={() => void elegir(version)}>
            {version.rotulo}
          </Boton>
        ))}
      </div>
    </section>
  );
}
