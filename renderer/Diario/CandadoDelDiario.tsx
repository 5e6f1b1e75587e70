import { type FormEvent, useEffect, useRef, useState } from "react";
import { TEXTO_DE_SOPORTE } from "../../comun/identidad.ts";
import { limpiarError } from "../almacenes/index.ts";
import { Boton, CampoDeTexto, Losa } from "../kit/index.ts";
import { orvela } from "../puente.ts";
import estilos from "./Diario.module.css";

const CIFRAS_MAXIMAS = 12;

export function CandadoDelDiario({ alAbrir }: { readonly alAbrir: () => void }) {
  const [pin, ponerPin] = useState("");
  const [error, ponerError] = useState<string | null>(null);
  const [abriendo, ponerAbriendo] = useState(false);
  const campo = useRef<HTMLInputElement>(null);
  useEffect(() => campo.current?.focus(), []);

  const abrir = async (suceso: FormEvent) => {
    suceso.preventDefault();
    if (pin === "" || abriendo) return;
    ponerAbriendo(true);
    try {
      if (await orvela.diario.abrir(pin)) return alAbrir();
      ponerError("Ese no es tu PIN.");
      ponerPin("");
      campo.current?.focus();
    } catch (fallo) {
      ponerError(limpiarError(fallo));
    }
    ponerAbriendo(false);
  };
  return (
    <Losa titulo="Este espacio es tuyo" pie="Pon tu PIN para abrirlo." className={estilos.candado}>
      <form className={estilos.formulario} onSubmit={(suceso) => void abrir(suceso)}>
        <CampoDeTexto
          ref={campo}
          type="password"
          inputMode="numeric"
          autoComplete="off"
          etiqueta="PIN"
          error={error}
          value={pin}
          onChange={({ target }) => {
            ponerPin(target.value.replace(/\D/g, "").slice(0, CIFRAS_MAXIMAS));
            ponerError(null);
          }}
        />
        <Boton type="submit" variante="primario" disabled={pin === ""} cargando={abriendo}>
          Abrir
        </Boton>
      </form>
      <p className={estilos.nota}>
        De este PIN sólo se guarda un resumen cifrado, así que no hay forma de recuperarlo ni de verlo. Para quitarlo o
        cambiarlo hay que saberlo. Si se te olvida, lo escrito sigue en tu ordenador, pero desde aquí no se llega:{" "}
        {TEXTO_DE_SOPORTE}.
      </p>
    </Losa>
  );
}
