import type { ProveedorIa, ProveedoresDeIa } from "../../../bridge/contrato/ia.ts";
import { Boton, EstadoDeCarga, Insignia, Losa } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../losas.module.css";
import { ClaveDelProveedor } from "./ClaveDelProveedor.tsx";
import { ModelosPorNivel } from "./ModelosPorNivel.tsx";
import estilos from "./ProveedorDeIA.module.css";
import type { Inteligencia } from "./usarInteligencia.ts";

export function ProveedorDeIA({ carga, cambiar, releer }: Inteligencia) {
  return (
    <Losa
      ancla="ajuste-proveedor"
      titulo="Quién pone la inteligencia"
      ayudaDe="clave-ia"
      pie="La clave es tuya: lo que cueste se lo pagas tú al proveedor, sin nadie en medio. Se guarda cifrada con el llavero de tu ordenador: ORVELA puede usarla, pero no puede enseñártela — ni esta pantalla la lee."
    >
      <div className="columna-24">
        <QueSaleDeAqui />
        <EstadoDeCarga carga={carga} alto={420}>
          {({ proveedores }) => {
            const { cual, lista, claves, modelos } = proveedores;
            const ficha = lista.find(({ clave }) => clave === cual);
            return (
              <>
                <Proveedores
                  {...proveedores}
                  alElegir={(clave) => void cambiar(() => orvela.ia.ponerProveedor(clave))}
                />
                {ficha && (
                  // Con otro proveedor se empieza de nuevo: ni la clave a medio escribir ni la lista de modelos le valen.
                  <div key={cual} className="columna-24">
                    <FichaDelProveedor ficha={ficha} />
                    <ClaveDelProveedor ficha={ficha} hayClave={claves[cual]} releer={releer} cambiar={cambiar} />
                    <ModelosPorNivel ficha={ficha} modelos={modelos[cual]} cambiar={cambiar} />
                  </div>
                )}
              </>
            );
          }}
        </EstadoDeCarga>
      </div>
    </Losa>
  );
}

/** Con los modelos que traen puestos. */
const SIN_PAGAR: readonly ProveedorIa["clave"][] = ["gemini", "ollama"];

const QueSaleDeAqui = () => (
  <details className={comunes.plegado}>
    <summary>Qué sale de este ordenador</summary>
    <p>
      El texto con el que se trabaja en cada momento: el principio de cada fichero nuevo, para colocarlo en su
      asignatura; el material o el apunte del que pides algo, o que dejes que se convierta solo; lo que le escribes a
      Orvela, tu explicación en el modo Feynman y lo que contestas en un examen de desarrollo. Para el plan del día van
      tus tareas, tu calendario y tus cifras, sin tus apuntes; para trazar tu camino, lo que cuentes, tu edad y lo que
      tienes terminado. Función por función, está todo en Privacidad.
    </p>
    <p>
      <strong>El Diario no sale nunca por aquí:</strong> la parte del programa que habla con los modelos no puede ni
      nombrarlo. Sacar un día es decisión tuya, con «Comentar esto con Orvela», que avisa antes. Lo que el proveedor
      haga con lo que recibe lo dicen sus condiciones, no ORVELA.
    </p>
  </details>
);

interface PropsDeProveedores extends ProveedoresDeIa {
  readonly alElegir: (clave: ProveedorIa["clave"]) => void;
}

const Proveedores = ({ cual, lista, claves, alElegir }: PropsDeProveedores) => (
  <div role="group" aria-label="Proveedor" className="fila">
    {lista.map(({ clave, nombre, formato }) => (
      <Boton
        key={clave}
        tamano="sm"
        className={estilos.pastilla}
        activo={clave === cual}
        onClick={() => alElegir(clave)}
      >
        {nombre}
        {SIN_PAGAR.includes(clave) && " · gratis"}
        {claves[clave] && (
          <>
            <span className={estilos.punto} title={formato ? "Con la clave puesta" : "No necesita clave"} />
            <span className="solo-lector"> {formato ? "(con la clave puesta)" : "(listo para usar)"}</span>
          </>
        )}
      </Boton>
    ))}
  </div>
);

const FichaDelProveedor = ({ ficha }: { readonly ficha: ProveedorIa }) => (
  <div className={estilos.ficha}>
    <p>{ficha.que}</p>
    {ficha.gratis && <Insignia tono="acento">{ficha.gratis}</Insignia>}
    {ficha.ojo && <p className={estilos.ojo}>{ficha.ojo}</p>}
    <ol className={estilos.pasos}>
      {ficha.pasos.map((paso) => (
        <li key={paso}>{paso}</li>
      ))}
    </ol>
    <a href={ficha.enlaceClave} target="_blank" rel="noreferrer noopener">
      {ficha.formato ? "Ir a pedir la clave →" : "Descargar Ollama →"}
    </a>
  </div>
);
