import { useState } from "react";
import { leerDecimal } from "../../../../comun/texto/numeros.ts";
import { CampoDeTexto } from "../../../kit/index.ts";
import estilos from "./Plaud.module.css";

interface Props {
  readonly minutos: number;
  readonly guardar: (minutos: number) => Promise<unknown>;
}

/** Se guarda al salir del campo o con Intro. De texto y no de número: la rueda del ratón lo cambiaría al pasar la página. */
export function CadaCuantosMinutos({ minutos, guardar }: Props) {
  const [escrito, escribir] = useState<string | null>(null);
  const [error, ponerError] = useState<string | null>(null);

  const terminar = async () => {
    if (escrito === null) return;
    const pedidos = leerDecimal(escrito) ?? 0;
    if (pedidos >= 1 && pedidos <= 120) await guardar(pedidos);
    else ponerError("Los minutos tienen que estar entre 1 y 120.");
    escribir(null);
  };
  return (
    <div className={estilos.minutos}>
      <CampoDeTexto
        inputMode="numeric"
        autoComplete="off"
        etiqueta="Cada cuántos minutos mira"
        ayuda="Entre 1 y 120. Diez está bien: menos no trae las clases antes, porque Plaud tarda un rato en tenerlas listas."
        error={error}
        value={escrito ?? String(minutos)}
        onChange={({ currentTarget }) => {
          ponerError(null);
          escribir(currentTarget.value);
        }}
        onKeyDown={({ key }) => {
          if (key === "Enter") void terminar();
        }}
        onBlur={() => void terminar()}
      />
    </div>
  );
}
