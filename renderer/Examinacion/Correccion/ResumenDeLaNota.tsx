import type { ResultadoDeExamen } from "../../../bridge/contrato/examenes.ts";
import { describirResta } from "../../../comun/examen/penalizaciones.ts";
import { escribirDecimal } from "../../../comun/texto/numeros.ts";
import { Boton, Cifra, Losa } from "../../kit/index.ts";
import { IrASeccion } from "../../piezas/index.ts";
import estilos from "./ResumenDeLaNota.module.css";
import {
  explicarFallos,
  explicarLasQueNoCuentan,
  explicarNota,
  explicarSeguridad,
  explicarTiempos,
} from "./textosDeLaCorreccion.ts";
import type { EnElRepaso } from "./usarPaseAlRepaso.ts";

interface Props {
  readonly resultado: ResultadoDeExamen;
  readonly repaso: EnElRepaso;
}

export function ResumenDeLaNota({ resultado, repaso }: Props) {
  const { examen, cuenta, momentos = [] } = resultado;
  const { nota } = examen;
  const frases = [
    explicarLasQueNoCuentan(resultado.fueraDeLaNota),
    describirResta(examen.formula_penalizacion, examen.penaliza_fallo),
    cuenta.difiere
      ? `Esta nota se puso con la cuenta de entonces; con la de ahora saldría un ${escribirDecimal(cuenta.nota)}. La nota guardada no se cambia.`
      : "",
    explicarTiempos(resultado),
    explicarSeguridad(resultado),
  ].filter(Boolean);
  const fallos = explicarFallos(resultado);
  return (
    <Losa aria-label="Resultado">
      <div className="columna-20">
        <div className={estilos.cifras}>
          <p className={`columna-4 ${estilos.nota}`}>
            <span className="nota">Nota</span>
            <strong className="cifra">{nota === null ? "—" : escribirDecimal(nota)}</strong>
            <span className="nota">{nota === null ? "sin nota: no cuenta ninguna" : "sobre 10"}</span>
          </p>
          <Cifra rotulo="Aciertos" valor={examen.aciertos ?? 0} />
          <Cifra rotulo="Fallos" valor={examen.fallos ?? 0} />
          <Cifra rotulo="En blanco" valor={examen.en_blanco ?? 0} />
        </div>
        <div className={estilos.frases}>
          <p className={estilos.principal}>{explicarNota(resultado)}</p>
          {frases.map((frase) => (
            <p key={frase}>{frase}</p>
          ))}
        </div>
        {fallos && <blockquote className={estilos.fallos}>{fallos}</blockquote>}
        <div role="status" className={estilos.momentos}>
          {momentos.map(({ momento, texto }) => (
            <p key={momento}>{texto}</p>
          ))}
        </div>
        <AlRepaso nuevas={resultado.tarjetasNuevas} repaso={repaso} />
      </div>
    </Losa>
  );
}

function AlRepaso({ nuevas, repaso }: { readonly nuevas: number; readonly repaso: EnElRepaso }) {
  const { porPasar, haPasadoAlguna, pasando, pasarTodas } = repaso;
  if (nuevas === 0 && porPasar === 0 && !haPasadoAlguna) return null;
  return (
    <div className={estilos.repaso}>
      {nuevas > 0 && (
        <p>
          {nuevas === 1
            ? "La que has fallado ya está en tu repaso: volverá justo antes de que se te olvide."
            : `Las ${nuevas} que has fallado ya están en tu repaso: volverán justo antes de que se te olviden.`}
        </p>
      )}
      {porPasar > 0 && (
        <Boton tamano="sm" icono="repaso" cargando={pasando} onClick={() => void pasarTodas()}>
          Pasar al repaso {porPasar === 1 ? "la que no acertaste" : `las ${porPasar} que no acertaste`}
        </Boton>
      )}
      <IrASeccion cual="repaso">Ir al repaso</IrASeccion>
    </div>
  );
}
