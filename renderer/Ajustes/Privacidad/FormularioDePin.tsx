import { type FormEvent, type Ref, useState } from "react";
import { limpiarError } from "../../almacenes/index.ts";
import { Boton, CampoDeTexto } from "../../kit/index.ts";
import { Alerta } from "../Alerta.tsx";
import estilos from "./FormularioDePin.module.css";

const CIFRAS_MINIMAS = 4;
const CIFRAS_MAXIMAS = 12;
const SIN_ESCRIBIR = { actual: "", nuevo: "", otraVez: "" };

interface Props {
  readonly hayPin: boolean;
  /** Lo que ha fallado fuera de aquí, si algo. */
  readonly fallo: string | null;
  /** Sin uno nuevo, lo quita. Si no se puede, lanza la frase que lo dice. */
  readonly alCambiar: (cambio: { readonly actual: string; readonly nuevo: string }) => Promise<unknown>;
  readonly ref?: Ref<HTMLFormElement>;
}

/** Poner, cambiar o quitar un PIN. */
export function FormularioDePin({ hayPin, fallo, alCambiar, ref }: Props) {
  const [escrito, ponerEscrito] = useState(SIN_ESCRIBIR);
  const [error, ponerError] = useState<string | null>(null);
  const [ocupado, ponerOcupado] = useState(false);

  const cambiar = async (nuevo: string) => {
    if (ocupado) return;
    ponerOcupado(true);
    ponerError(null);
    try {
      await alCambiar({ actual: escrito.actual, nuevo });
      ponerEscrito(SIN_ESCRIBIR);
    } catch (fallido) {
      // Se dice junto a los campos y no en un aviso: es lo que hay que corregir antes de volver a pulsar.
      ponerError(limpiarError(fallido));
    } finally {
      ponerOcupado(false);
    }
  };
  const poner = (suceso: FormEvent) => {
    suceso.preventDefault();
    const { nuevo, otraVez } = escrito;
    if (nuevo.length < CIFRAS_MINIMAS) ponerError("El PIN son de cuatro a doce cifras.");
    else if (nuevo !== otraVez) ponerError("Los dos PIN no son el mismo.");
    else void cambiar(nuevo);
  };
  const campo = (cual: keyof typeof SIN_ESCRIBIR, etiqueta: string) => (
    <CampoDeTexto
      type="password"
      inputMode="numeric"
      autoComplete="off"
      etiqueta={etiqueta}
      value={escrito[cual]}
      onChange={({ currentTarget }) => {
        ponerEscrito({ ...escrito, [cual]: currentTarget.value.replace(/\D/g, "").slice(0, CIFRAS_MAXIMAS) });
        ponerError(null);
      }}
    />
  );

  return (
    <form ref={ref} className="columna-16" onSubmit={poner}>
      <div className={estilos.campos}>
        {hayPin && campo("actual", "Tu PIN de ahora")}
        {campo("nuevo", hayPin ? "PIN nuevo" : "PIN")}
        {campo("otraVez", "Otra vez")}
      </div>
      <div className="fila">
        <Boton type="submit" variante="primario" cargando={ocupado}>
          {hayPin ? "Cambiarlo" : "Ponerlo"}
        </Boton>
        {hayPin && (
          <Boton variante="fantasma" disabled={ocupado} onClick={() => void cambiar("")}>
            Quitarlo
          </Boton>
        )}
      </div>
      {(error ?? fallo) !== null && <Alerta>{error ?? fallo}</Alerta>}
    </form>
  );
}
