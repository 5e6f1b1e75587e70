import { useEffect, useState } from "react";
import { useStore } from "zustand";
import type { AspectoDelDiario } from "../../../comun/aspecto/cuaderno.ts";
import { formatearFechaConDia } from "../../../comun/tiempo/fechas.ts";
import { Esqueleto, Icono, Losa } from "../../kit/index.ts";
import { NoSeHaLeido, usarFuncionEstable } from "../../piezas/index.ts";
import { abrirDia } from "./abrirDia.ts";
import { ComoEstas } from "./ComoEstas.tsx";
import { cuidarDia } from "./cuidarDia.ts";
import estilos from "./Dia.module.css";
import { HojaParaEscribir } from "./HojaParaEscribir.tsx";
import { PieDelDia } from "./PieDelDia.tsx";
import { FotosDelDia } from "./FotosDelDia.tsx";
import { SellosDelDia } from "./SellosDelDia.tsx";

interface Props {
  readonly fecha: string;
  readonly esHoy: boolean;
  readonly pregunta: string | null;
  readonly aspecto: AspectoDelDiario | null;
  readonly alGuardar: () => void;
  readonly alComentar: (texto: string) => void;
}

/** Donde se escribe un día. Cada día estrena el suyo. */
export function EditorDelDia({ fecha, esHoy, pregunta, aspecto, alGuardar, alComentar }: Props) {
  const avisar = usarFuncionEstable(alGuardar);
  const [dia] = useState(() => abrirDia(fecha, avisar));
  const { lectura, entrada, hoja, fallo, sonLasHoras } = useStore(dia.estado);
  useEffect(() => cuidarDia(dia), [dia]);
  useEffect(() => dia.preguntar(pregunta), [dia, pregunta]);

  const titulo = formatearFechaConDia(fecha);
  if (lectura === "leyendo") {
    return (
      <div className={estilos.abriendo}>
        <Esqueleto alto={900} radio={20} rotulo="Abriendo la hoja" />
      </div>
    );
  }
  if (lectura === "fallida") {
    // Sin saber lo que hay, escribir aquí lo taparía.
    return (
      <Losa titulo={titulo}>
        <NoSeHaLeido fallo={fallo ?? ""} alReintentar={dia.leer} />
      </Losa>
    );
  }
  return (
    <div className={estilos.dia}>
      {fallo !== null && !sonLasHoras && (
        <p role="alert" className={estilos.fallo}>
          <Icono nombre="aviso" tam={17} />
          {fallo}
        </p>
      )}
      <Losa titulo={titulo}>
        <div className="columna-12">
          <HojaParaEscribir dia={dia} esHoy={esHoy} pregunta={pregunta} aspecto={aspecto} />
          <PieDelDia dia={dia} alComentar={alComentar} />
          {entrada && (
            <div>
              <SellosDelDia fecha={fecha} puestos={entrada.sellos} alCambiar={dia.ponerSellos} />
              <FotosDelDia fecha={fecha} />
            </div>
          )}
        </div>
      </Losa>
      <ComoEstas
        hoja={hoja}
        falloDeLasHoras={sonLasHoras ? fallo : null}
        guiada={entrada?.guiada ?? null}
        alCambiar={dia.cambiar}
      />
    </div>
  );
}
