import type { Apunte } from "../../../../../bridge/contrato/apuntes.ts";
import { cuotaDelLote } from "../../../../../comun/examen/cuotaBloom.ts";
import { contar } from "../../../../../comun/texto/textos.ts";
import { Boton, CampoDeSeleccion, Esqueleto, usarLectura } from "../../../../kit/index.ts";
import { AvisoDeModoDegradado } from "../../../../piezas/index.ts";
import {
  CUANTAS_POR_LOTE,
  FaltaLaInteligencia,
  FUNCIONES_DE_LAS_PREGUNTAS,
  leerCuotaGuardada,
  ParteDelApunte,
  PrecioDeLasPreguntas,
  seEstaEscribiendo,
  usarInteligencia,
  usarPedidoDePreguntas,
  usarRedaccion,
} from "../../../../piezas/redaccion/index.ts";
import estilos from "../apuntes.module.css";
import { ComoVa } from "../ComoVa.tsx";
import { LoQueHaSalido } from "./LoQueHaSalido.tsx";
import { usarALaVista } from "./usarALaVista.ts";

/** Con menos texto no sale nada que valga la pena: el núcleo lo rechaza por debajo de lo mismo. */
const CARACTERES_MINIMOS = 200;

interface Props {
  readonly apunte: Apunte;
  readonly alPasarATarjetas: () => void;
}

export function SacarPreguntas({ apunte, alPasarATarjetas }: Props) {
  const inteligencia = usarInteligencia(FUNCIONES_DE_LAS_PREGUNTAS);
  const largo = apunte.contenido_md.trim().length;
  return (
    <section aria-label="Sacar preguntas" className="columna-16">
      <p>
        La inteligencia las escribe y después las revisa otra vez, a la contra, como si buscara pelea: al banco sólo
        entra lo que aguanta. Y cada pregunta lleva la frase de este apunte de la que sale, comprobada contra el texto.
      </p>
      {apunte.formato !== "markdown" && <p>{DE_UN_MAPA[apunte.formato]}</p>}
      {inteligencia.estado === "sin-saber" && <Esqueleto alto={40} />}
      <FaltaLaInteligencia inteligencia={inteligencia} para="escribir preguntas" />
      {inteligencia.estado === "sin-clave" && <p>Sin ella, escribe tú tarjetas en «Pasarlo a tarjetas».</p>}
      {inteligencia.estado === "lista" &&
        (largo < CARACTERES_MINIMOS ? (
          <p>
            Este apunte es demasiado corto para sacar preguntas que valgan algo: tiene{" "}
            {contar(largo, "carácter", "caracteres")} y hacen falta {CARACTERES_MINIMOS}.
          </p>
        ) : (
          <Pedido apunte={apunte} alPasarATarjetas={alPasarATarjetas} />
        ))}
    </section>
  );
}

const DE_UN_MAPA = {
  mermaid:
    "De un mapa salen del texto de sus ramas y sus hojas. Es el código de un diagrama: cada cita tiene que ser un trozo suyo de al menos quince letras, así que suelen quedarse más por el camino.",
  markmap:
    "De un mapa salen del texto de sus ramas y sus hojas. Un mapa dice menos que un apunte, así que suelen salir menos y más de recordar; la cuota por niveles lo dirá con cifras.",
};

function Pedido({ apunte, alPasarATarjetas }: Props) {
  const redaccion = usarRedaccion("preguntas", apunte);
  const escribiendo = seEstaEscribiendo(redaccion);
  const pedido = usarPedidoDePreguntas(apunte, escribiendo);
  const { cuantas, ponerCuantas, estimacion } = pedido;
  const loQuePasa = usarALaVista(escribiendo);
  return (
    <>
      <AvisoDeModoDegradado funcion="generar_preguntas" refresco={escribiendo} />
      <div className={estilos.pedido}>
        <CampoDeSeleccion
          etiqueta="Cuántas"
          opciones={CUANTAS_POR_LOTE.map((n) => ({ valor: String(n), titulo: String(n) }))}
          value={cuantas}
          onChange={({ target }) => ponerCuantas(Number(target.value))}
        />
        <ParteDelApunte pedido={pedido} />
        <Boton variante="primario" cargando={escribiendo} onClick={pedido.pedir}>
          Sacar {cuantas} preguntas
        </Boton>
      </div>
      {redaccion && (
        <div ref={loQuePasa} className="columna-16">
          <ComoVa
            redaccion={redaccion}
            mientras="Escribiendo las preguntas y revisándolas después, una por una. Son dos llamadas seguidas con el apunte cada vez, así que tarda. Si cierras ORVELA antes de que acabe, lo que ya esté escrito se aprovecha la próxima vez que las pidas."
          />
          {redaccion.resultado && (
            <LoQueHaSalido
              lote={redaccion.resultado}
              esMapa={apunte.formato !== "markdown"}
              alPasarATarjetas={alPasarATarjetas}
            />
          )}
        </div>
      )}
      <LaCuota cuantas={cuantas} />
      <PrecioDeLasPreguntas estimacion={estimacion} paraQue="escribirlas" />
    </>
  );
}

function LaCuota({ cuantas }: { readonly cuantas: number }) {
  const { datos: cuota } = usarLectura(leerCuotaGuardada);
  if (!cuota) return null;
  const { recordarMax, comprenderMin, aplicarOMasMin } = cuotaDelLote(cuota, cuantas);
  return (
    <p className={estilos.nota}>
      Se piden con tu cuota por niveles (Examinación → Banco de preguntas): de {cuantas}, como mucho {recordarMax} de
      recordar, al menos {comprenderMin} de comprender y al menos {aplicarOMasMin} de aplicar o más. Se comprueba al
      recibirlas.
    </p>
  );
}
