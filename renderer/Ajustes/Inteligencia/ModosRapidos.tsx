import { useRef, useState } from "react";
import type { EstadoDeLosModos, VistaPreviaDeModo } from "../../../bridge/contrato/ia.ts";
import { Boton, EstadoDeCarga, Insignia, Losa } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../losas.module.css";
import { DialogoDeModo } from "./DialogoDeModo.tsx";
import estilos from "./ModosRapidos.module.css";
import type { Inteligencia } from "./usarInteligencia.ts";

export function ModosRapidos({ carga, cambiar }: Inteligencia) {
  const [vista, ponerVista] = useState<VistaPreviaDeModo | null>(null);
  const [abierto, ponerAbierto] = useState(false);
  const lista = useRef<HTMLUListElement>(null);
  const ver = (modo: VistaPreviaDeModo) => {
    ponerVista(modo);
    ponerAbierto(true);
  };
  const aplicar = async ({ modo }: VistaPreviaDeModo) => {
    if (await cambiar(() => orvela.ia.aplicarModo(modo), "Modo aplicado. Se deshace aquí mismo.")) ponerAbierto(false);
  };
  const deshacerlo = async () => {
    await cambiar(() => orvela.ia.deshacerModo(), "La tabla ha vuelto a como estaba.");
    lista.current?.querySelector("button")?.focus(); // el de deshacer se ha ido
  };
  return (
    <Losa
      ancla="ajuste-modos"
      titulo="Modos rápidos"
      ayudaDe="modos-rapidos"
      pie="Un modo rellena la tabla de modelos de una vez. Después puedes seguir cambiando filas a mano; «Deshacer» vuelve a como estaba antes del último modo."
    >
      <EstadoDeCarga carga={carga} alto={96}>
        {({ modos: { modos, actual, deshacer } }) => (
          <div className={comunes.grupo}>
            <ul ref={lista} className={estilos.modos}>
              {modos.map((modo) => (
                <li key={modo.modo} className={comunes.caja}>
                  <h3 className={`${comunes.titulo} fila`}>
                    {modo.titulo}
                    {modo.modo === actual && <Insignia tono="acento">Puesto</Insignia>}
                  </h3>
                  <p>{modo.que}</p>
                  <Boton tamano="sm" className={estilos.ver} onClick={() => ver(modo)}>
                    {modo.modo === actual ? "Ver qué hace" : "Ver el cambio"}
                    <span className="solo-lector"> «{modo.titulo}»</span>
                  </Boton>
                </li>
              ))}
            </ul>
            {actual === null && <p>Ahora la tabla está a tu gusto: no coincide con ningún modo.</p>}
            {deshacer && (
              <Deshacer
                {...deshacer}
                titulo={modos.find(({ modo }) => modo === deshacer.modo)?.titulo ?? deshacer.modo}
                alDeshacer={() => void deshacerlo()}
              />
            )}
          </div>
        )}
      </EstadoDeCarga>
      {vista && (
        <DialogoDeModo abierto={abierto} vista={vista} alCerrar={() => ponerAbierto(false)} alAplicar={aplicar} />
      )}
    </Losa>
  );
}

interface PropsDeDeshacer extends NonNullable<EstadoDeLosModos["deshacer"]> {
  readonly titulo: string;
  readonly alDeshacer: () => void;
}

const Deshacer = ({ titulo, cuando, alDeshacer }: PropsDeDeshacer) => (
  <div className={estilos.deshacer}>
    <p>
      Pusiste «{titulo}»{decirCuando(cuando)}. Deshacerlo devuelve la tabla y «Sólo local» a como estaban justo antes,
      también lo que cambiaste a mano después.
    </p>
    <Boton variante="fantasma" tamano="sm" onClick={alDeshacer}>
      Deshacer
    </Boton>
  </div>
);

function decirCuando(cuando: string): string {
  const momento = new Date(cuando);
  if (Number.isNaN(momento.getTime())) return "";
  const formato = { day: "numeric", month: "short", hour: "2-digit", minute: "2-digit" } as const;
  return ` el ${momento.toLocaleString("es-ES", formato)}`;
}
