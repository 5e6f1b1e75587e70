import type { EstadoDeIngles, EstadoDeNivel, FilaDeNivel } from "../../../bridge/contrato/ingles.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { EstadoDeCarga, Insignia, Losa, usarCarga } from "../../kit/index.ts";
import { IrASeccion } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./losas.module.css";

const traerElIngles = () => Promise.all([orvela.ingles.estado(), orvela.ingles.nivel()]);

/** Quien tiene el dial en «Español» y ninguna palabra guardada no la ve. */
export function LosaDeIngles() {
  const carga = usarCarga(traerElIngles);
  const [estado] = carga.datos ?? [];
  if (!carga.fallo && (!estado || (estado.palabras === 0 && estado.modo === "espanol"))) return null;
  return (
    <Losa nivel={3} titulo="Tu inglés" ayudaDe="dial-idioma" accion={<IrASeccion cual="repaso">Repasar</IrASeccion>}>
      <EstadoDeCarga carga={carga} alto={52}>
        {([ingles, nivel]) => <ComoVa ingles={ingles} nivel={nivel} />}
      </EstadoDeCarga>
    </Losa>
  );
}

function decirDeDondeSale({ origen, automatico }: FilaDeNivel): string {
  if (origen === "prueba") return "Medido";
  if (origen === "mano") return "Lo pusiste tú";
  return automatico ? "Subió solo" : "Bajó con tu permiso";
}

interface Props {
  readonly ingles: EstadoDeIngles;
  readonly nivel: EstadoDeNivel;
}

const ComoVa = ({ ingles, nivel: { medido, curva } }: Props) => {
  const ultimo = curva.at(-1);
  return (
    <div className="columna-16">
      <p className={`${estilos.dias} ${estilos.datos}`}>
        <span>{medido ?? ingles.nivelSupuesto}</span>
        {medido === null ? (
          <Insignia tono="aviso">Sin medir todavía</Insignia>
        ) : (
          ultimo && <Insignia>{decirDeDondeSale(ultimo)}</Insignia>
        )}
      </p>
      <p>{contarPalabras(ingles)}</p>
      {medido === null && (
        <p className={estilos.nota}>Para medirlo hay una prueba en Ajustes → Idioma. No cuesta nada.</p>
      )}
    </div>
  );
};

function contarPalabras({ palabras, aprendidas }: EstadoDeIngles): string {
  if (palabras === 0) return "Todavía no has guardado ninguna palabra.";
  const guardadas = contar(palabras, "palabra guardada", "palabras guardadas");
  if (aprendidas === 0) return `${guardadas}, ninguna aguanta todavía tres semanas.`;
  return `${guardadas}, ${aprendidas} ${aprendidas === 1 ? "aguanta" : "aguantan"} ya tres semanas o más.`;
}
