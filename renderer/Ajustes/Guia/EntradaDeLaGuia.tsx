import type { EntradaDeAyuda } from "../../../comun/ayuda/entrada.ts";
import { secciones } from "../../../comun/secciones.ts";
import { adaptarAtajo } from "../../../comun/texto/textos.ts";
import { AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { Boton, Insignia } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { sitioEnAjustes } from "./sitioEnAjustes.ts";
import estilos from "./guia.module.css";

interface Props {
  readonly entrada: EntradaDeAyuda;
  readonly abierta: boolean;
  readonly alPulsar: () => void;
}

export function EntradaDeLaGuia({ entrada, abierta, alPulsar }: Props) {
  const { id, titulo, donde, atajo, estado, llegaEn } = entrada;
  return (
    <article data-entrada={id} className={estilos.entrada}>
      <button type="button" aria-expanded={abierta} className={estilos.cabecera} onClick={alPulsar}>
        <span className={estilos.titulo}>
          {titulo}
          {estado === "llega" && <Insignia tono="aviso">Llega en {llegaEn}</Insignia>}
          {atajo && <kbd className={estilos.atajo}>{adaptar(atajo)}</kbd>}
        </span>
        <span className="nota">{adaptar(donde)}</span>
      </button>
      {abierta && <Explicacion {...entrada} />}
    </article>
  );
}

function Explicacion({ id, seccion, que, como, porque, estado, donde }: EntradaDeAyuda) {
  const destino = secciones.find(({ clave }) => clave === seccion && clave !== "ajustes");
  const ajuste = destino ? null : sitioEnAjustes(id, donde);
  return (
    <div className={estilos.explicacion}>
      <p>{adaptar(que)}</p>
      {como && (
        <ol className={estilos.pasos}>
          {como.map((paso) => (
            <li key={paso}>{adaptar(paso)}</li>
          ))}
        </ol>
      )}
      {porque && (
        <p>
          <strong>Por qué es así.</strong> {adaptar(porque)}
        </p>
      )}
      {ajuste && (
        <Boton tamano="sm" onClick={() => AlmacenDeNavegacion.getState().ir("ajustes", ajuste)}>
          Abrir «{ajuste.titulo}»
        </Boton>
      )}
      {destino && estado === "disponible" && (
        <Boton tamano="sm" onClick={() => AlmacenDeNavegacion.getState().ir(destino.clave)}>
          Ir a {destino.titulo}
        </Boton>
      )}
    </div>
  );
}

const adaptar = (texto: string) => adaptarAtajo(texto, orvela.entorno.teclaComando);
