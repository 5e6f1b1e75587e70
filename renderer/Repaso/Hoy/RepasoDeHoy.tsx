import { useState } from "react";
import type { ResumenDeRepaso } from "../../../bridge/contrato/repaso.ts";
import { AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { Boton, Esqueleto, Losa, Vacio } from "../../kit/index.ts";
import { EscribirUnaTarjeta } from "../../piezas/index.ts";
import { EscuchaloEnElMetro } from "../Audio/EscuchaloEnElMetro.tsx";
import type { ElGuion } from "../Audio/usarGuion.ts";
import { GlosarioBilingue } from "../Ingles/GlosarioBilingue.tsx";
import { LoQueSeResisteEnIngles } from "../Ingles/LoQueSeResisteEnIngles.tsx";
import { TusPalabras } from "../Ingles/TusPalabras.tsx";
import { ComoVaTuMemoria } from "../Memoria/ComoVaTuMemoria.tsx";
import { LoQueSeResiste } from "../Memoria/LoQueSeResiste.tsx";
import type { RepasoEnMarcha } from "../repasoEnMarcha.ts";
import { resumirLoHecho } from "../Sesion/textosDeLaSesion.ts";
import { LoQueToca } from "./LoQueToca.tsx";
import estilos from "./RepasoDeHoy.module.css";
import { noHayTarjetas } from "../textosDeHoy.ts";
import { UnaTarjetaAMano } from "./UnaTarjetaAMano.tsx";

interface Props {
  readonly repaso: RepasoEnMarcha;
  readonly audio: ElGuion;
  readonly resumen: ResumenDeRepaso | null;
  readonly fallo: string | null;
  readonly recargar: () => void;
  readonly hayCurso: boolean;
}

export function RepasoDeHoy({ repaso, audio, resumen, fallo, recargar, hayCurso }: Props) {
  const [escribiendo, ponerEscribiendo] = useState(false);
  const escribir = () => ponerEscribiendo(true);
  return (
    <div className={estilos.pagina}>
      {fallo !== null && (
        <div role="alert" className={estilos.fallo}>
          <p>{fallo}</p>
          <Boton tamano="sm" onClick={recargar}>
            Reintentar
          </Boton>
        </div>
      )}
      {repaso.seAcaboElTiempo && <SeAcaboElTiempo repaso={repaso} />}
      {!resumen && fallo === null && <Esqueleto alto={260} radio={20} rotulo="Mirando lo que toca hoy" />}
      {resumen &&
        (noHayTarjetas(resumen) ? (
          <SinTarjetas alEscribir={escribir} />
        ) : (
          <LoQueToca repaso={repaso} resumen={resumen} recargar={recargar} hayCurso={hayCurso} />
        ))}
      {resumen && <Paneles repaso={repaso} audio={audio} resumen={resumen} hayCurso={hayCurso} alEscribir={escribir} />}
      <EscribirUnaTarjeta abierto={escribiendo} alCerrar={() => ponerEscribiendo(false)} alCrear={recargar} />
    </div>
  );
}

interface PropsDeLosPaneles extends Pick<Props, "repaso" | "audio" | "hayCurso"> {
  readonly resumen: ResumenDeRepaso;
  readonly alEscribir: () => void;
}

function Paneles({ repaso, audio, resumen, hayCurso, alEscribir }: PropsDeLosPaneles) {
  const { total, vocabulario } = resumen;
  return (
    <>
      <LoQueSeResiste resumen={resumen} alRepasar={repaso.empezar} />
      <LoQueSeResisteEnIngles resumen={resumen} />
      {hayCurso && total > 0 && <ComoVaTuMemoria resumen={resumen} />}
      {hayCurso && !noHayTarjetas(resumen) && <UnaTarjetaAMano alEscribir={alEscribir} />}
      {hayCurso && (total > 0 || vocabulario.vencen > 0) && <EscuchaloEnElMetro audio={audio} />}
      <GlosarioBilingue resumen={resumen} />
      <TusPalabras resumen={resumen} />
    </>
  );
}

function SeAcaboElTiempo({ repaso }: Pick<Props, "repaso">) {
  const hecho = repaso.contestadas === 0 ? null : resumirLoHecho(repaso);
  return (
    <Losa
      titulo="Se acabaron los cinco minutos"
      accion={
        <Boton variante="fantasma" tamano="sm" onClick={repaso.cerrarElAviso}>
          Cerrar
        </Boton>
      }
    >
      <p role="status">
        {hecho === null
          ? "No llegaste a contestar ninguna tarjeta."
          : `${hecho} Lo contestado ya está guardado; lo que quede sigue aquí.`}
      </p>
    </Losa>
  );
}

const SinTarjetas = ({ alEscribir }: { readonly alEscribir: () => void }) => (
  <Vacio
    icono="repaso"
    titulo="Todavía no hay nada que repasar"
    ayudaDe="repaso-intervalos"
    texto="Cada pregunta que falles en un examen se convierte en tarjeta, y desde un apunte de la Biblioteca puedes pasar sus preguntas a tarjetas antes de examinarte. Vuelven justo antes de que se te olviden. Para lo que no sale de ninguna pregunta, también puedes escribir una."
    accion={
      <>
        <Boton variante="primario" icono="lapiz" onClick={alEscribir}>
          Escribir una tarjeta
        </Boton>
        <Boton icono="examinacion" onClick={() => AlmacenDeNavegacion.getState().ir("examinacion")}>
          Ir a Examinación
        </Boton>
      </>
    }
  />
);
