import { useCallback, useEffect, useState } from "react";
import type { ReferenciaDeFoto } from "../../../bridge/contrato/diario.ts";
import { MAXIMO_DE_FOTOS } from "../../../comun/cuaderno/limites.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { Boton, unir } from "../../kit/index.ts";
import { Plegable, usarImagen, usarSueltaDeFoto } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { Pregunta } from "../Pregunta.tsx";
import estilos from "./Dia.module.css";

/** Las fotos de un día. */
export function FotosDelDia({ fecha }: { readonly fecha: string }) {
  const [fotos, ponerFotos] = useState<readonly ReferenciaDeFoto[]>([]);
  const [ampliada, ampliar] = useState<number | null>(null);
  const [quitando, preguntarPor] = useState<number | null>(null);
  useEffect(() => {
    let vigente = true;
    // Sin la lista no hay fotos que enseñar, pero el día se puede seguir escribiendo.
    orvela.diario.fotos(fecha).then(
      (lista) => vigente && ponerFotos(lista),
      () => {},
    );
    return () => {
      vigente = false;
    };
  }, [fecha]);
  const lleno = fotos.length >= MAXIMO_DE_FOTOS;

  const cambiar = async (pedir: () => Promise<readonly ReferenciaDeFoto[] | null>) => {
    const quedan = await pedirConAviso(pedir, undefined, "las fotos del Diario");
    if (quedan) ponerFotos(quedan);
  };
  const { zona, encima } = usarSueltaDeFoto<HTMLDivElement>(
    (testigo) => void cambiar(() => orvela.diario.soltarFoto({ fecha, testigo })),
  );
  const quitar = async (id: number) => {
    preguntarPor(null);
    if (ampliada === id) ampliar(null);
    await cambiar(() => orvela.diario.quitarFoto(id));
  };

  return (
    <div ref={zona} data-suelta-propia>
      <Plegable titulo={`Fotos de este día${fotos.length > 0 ? ` ${fotos.length}` : ""}`}>
        <p className={estilos.nota}>
          Se quedan en este ordenador: no suben a ninguna nube, y en «Llevarte tus datos» sólo van si incluyes el
          Diario. Caben {MAXIMO_DE_FOTOS}.
        </p>
        <div className={unir(estilos.zona, encima && estilos.encima)}>
          {fotos.length === 0 && <p className={estilos.nota}>Suelta una foto aquí, o púlsalo abajo.</p>}
          {fotos.map((foto) => (
            <Foto
              key={foto.id}
              foto={foto}
              ampliada={foto.id === ampliada}
              preguntando={foto.id === quitando}
              alAmpliar={() => ampliar(foto.id === ampliada ? null : foto.id)}
              alPreguntar={(si) => preguntarPor(si ? foto.id : null)}
              alQuitar={() => void quitar(foto.id)}
            />
          ))}
        </div>
        <div className="fila">
          <Boton
            tamano="sm"
            icono="mas"
            disabled={lleno}
            onClick={() => void cambiar(() => orvela.diario.anadirFoto(fecha))}
          >
            Añadir una foto…
          </Boton>
          {lleno && <p className={estilos.nota}>Este día ya tiene {MAXIMO_DE_FOTOS}.</p>}
        </div>
      </Plegable>
    </div>
  );
}

interface PropsDeFoto {
  readonly foto: ReferenciaDeFoto;
  readonly ampliada: boolean;
  readonly preguntando: boolean;
  readonly alAmpliar: () => void;
  readonly alPreguntar: (si: boolean) => void;
  readonly alQuitar: () => void;
}

function Foto({ foto, ampliada, preguntando, alAmpliar, alPreguntar, alQuitar }: PropsDeFoto) {
  const imagen = usarImagen(useCallback(() => orvela.diario.foto(foto.id), [foto.id]));
  const nombre = `Foto ${foto.orden + 1} de este día`;
  return (
    <div className={unir(estilos.foto, ampliada && estilos.ampliada)}>
      <button type="button" aria-expanded={ampliada} aria-label={imagen ? undefined : nombre} onClick={alAmpliar}>
        {imagen ? <img src={imagen} alt={nombre} /> : <span>{imagen === undefined ? "…" : "Ya no está"}</span>}
      </button>
      {preguntando ? (
        <Pregunta frase="¿La quitas?" si="Quitar" variante="peligro" alSi={alQuitar} alNo={() => alPreguntar(false)} />
      ) : (
        <button
          type="button"
          className={estilos.enlace}
          aria-label={`Quitar: ${nombre}`}
          onClick={() => alPreguntar(true)}
        >
          Quitar
        </button>
      )}
    </div>
  );
}
