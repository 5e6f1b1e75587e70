import { secciones } from "../../../comun/secciones.ts";
import { adaptarAtajo } from "../../../comun/texto/textos.ts";
import { ATAJOS_DEL_DIARIO } from "../../Diario/Hoja/marcas.ts";
import { Losa } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./AtajosDeTeclado.module.css";

interface Atajo {
  /** Con «⌘» si lleva la tecla de comando; al enseñarlo se pasa al teclado de esta máquina. */
  readonly teclas: string;
  readonly que: string;
  /** Sin decirlo, en todo el programa. */
  readonly donde?: string;
}

/** Los que ya hacen algo. Quien añade un atajo lo apunta aquí. */
const tablaDeAtajos: readonly Atajo[] = [
  { teclas: "⌘K", que: "Abrir el buscador" },
  { teclas: "⌘J", que: "Abrir Orvela al lado, o cerrarla" },
  { teclas: "⌘T", que: "Traducir lo que tengas subrayado", donde: "En todo el programa, menos el Diario" },
  { teclas: "⌘B", que: "Plegar y desplegar la barra lateral" },
  ...secciones.flatMap(({ atajo, titulo }) => (atajo === null ? [] : [{ teclas: `⌘${atajo}`, que: `Ir a ${titulo}` }])),
  { teclas: "⌘+ y ⌘-", que: "Ampliarlo todo, o reducirlo" },
  { teclas: "Espacio", que: "Dar la vuelta a la tarjeta", donde: "Repaso" },
  { teclas: "1 a 4", que: "Puntuar la tarjeta", donde: "Repaso" },
  { teclas: "1 a 4", que: "Contestar la pregunta", donde: "Examinación" },
  { teclas: "← →", que: "Pregunta anterior y siguiente", donde: "Examinación" },
  ...ATAJOS_DEL_DIARIO.map(({ comoSeEscribe, nombre }) => ({
    teclas: `⌘${comoSeEscribe}`,
    que: nombre,
    donde: "Diario, escribiendo",
  })),
  { teclas: "Escape", que: "Cerrar lo que esté abierto encima" },
];

export function AtajosDeTeclado() {
  return (
    <Losa ancla="ajuste-atajos" titulo="Atajos de teclado" pie="Todos los que hay. No se pueden cambiar.">
      <table className={estilos.tabla}>
        <thead>
          <tr>
            <th scope="col">Teclas</th>
            <th scope="col">Qué hace</th>
            <th scope="col">Dónde</th>
          </tr>
        </thead>
        <tbody>
          {tablaDeAtajos.map(({ teclas, que, donde = "En todo el programa" }) => (
            <tr key={`${teclas} ${que}`}>
              <td>
                <kbd>{adaptarAtajo(teclas, orvela.entorno.teclaComando)}</kbd>
              </td>
              <td>{que}</td>
              <td>{donde}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </Losa>
  );
}
