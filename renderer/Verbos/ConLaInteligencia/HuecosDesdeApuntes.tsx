import { useCallback, useState } from "react";
import type { ApunteParaHuecos, HuecosDeVerbos } from "../../../bridge/contrato/verbos.ts";
import { fraseDeCosteGastado } from "../../../comun/texto/numeros.ts";
import type { LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { Boton, CampoDeSeleccion, Losa, usarLectura } from "../../kit/index.ts";
import { CajaDeCoste, ListaDeDescartes, usarPedidoConPrecio } from "../../piezas/index.ts";
import { EjercicioEnCurso } from "../../piezas/verbos/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "../Verbos.module.css";

export function HuecosDesdeApuntes({ lengua }: { readonly lengua: LenguaDeVerbos }) {
  const { datos, fallo } = usarLectura(useCallback(() => orvela.verbos.apuntes(lengua), [lengua]));
  const apuntes = fallo === null ? datos : [];
  return (
    <Losa titulo="Huecos desde tus apuntes" ayudaDe="verbos-con-ia">
      <div className="columna-16">
        <p className={estilos.nota}>
          Frases de tus apuntes con un verbo quitado. Se descarta la frase que no está de verdad en el apunte y la que
          dice que en el hueco iba una forma que el motor no da. Las soluciones las saca el motor.
        </p>
        {apuntes?.length === 0 && <p>No hay apuntes con texto en el curso que tienes abierto.</p>}
        {apuntes?.[0] && <PedirHuecos lengua={lengua} apuntes={apuntes} primero={apuntes[0].id} />}
      </div>
    </Losa>
  );
}

const CUANTOS = [3, 6, 10].map((cuantos) => ({ valor: String(cuantos), titulo: String(cuantos) }));

interface Props {
  readonly lengua: LenguaDeVerbos;
  readonly apuntes: readonly ApunteParaHuecos[];
  readonly primero: number;
}

function PedirHuecos({ lengua, apuntes, primero }: Props) {
  const [pedido, ponerPedido] = useState({ apunteId: primero, cuantos: 6 });
  const { precio, llegado, ocupado, olvidarElPrecio, mirarElPrecio, pedir } = usarPedidoConPrecio<HuecosDeVerbos>();
  const cambiar = (cambio: Partial<typeof pedido>) => {
    ponerPedido({ ...pedido, ...cambio });
    olvidarElPrecio();
  };
  return (
    <>
      <div className={estilos.eleccion}>
        <CampoDeSeleccion
          etiqueta="Apunte"
          value={String(pedido.apunteId)}
          opciones={apuntes.map(({ id, titulo, asignatura }) => ({
            valor: String(id),
            titulo: asignatura === null ? titulo : `${titulo} · ${asignatura}`,
          }))}
          onChange={({ target }) => cambiar({ apunteId: Number(target.value) })}
        />
        <CampoDeSeleccion
          etiqueta="Cuántos, como mucho"
          value={String(pedido.cuantos)}
          opciones={CUANTOS}
          onChange={({ target }) => cambiar({ cuantos: Number(target.value) })}
        />
      </div>
      {precio ? (
        <CajaDeCoste
          coste={precio}
          funcion="verbos_huecos"
          ocupado={ocupado}
          alPedirlo={() => void pedir(() => orvela.verbos.iaHuecos({ lengua, ...pedido }))}
        />
      ) : (
        <div>
          <Boton
            cargando={ocupado}
            onClick={() => void mirarElPrecio(() => orvela.verbos.iaCuesta({ que: "huecos", lengua, ...pedido }))}
          >
            Ver lo que costaría
          </Boton>
        </div>
      )}
      {llegado && <Huecos key={llegado.numero} {...llegado.datos} />}
    </>
  );
}

const Huecos = ({ ejercicios, motivos, costeCentimos }: HuecosDeVerbos) => (
  <div className="columna-16">
    {ejercicios.length === 0 && <p role="status">Ningún ejercicio ha pasado el motor.</p>}
    {ejercicios.map((ejercicio, i) => (
      // oxlint-disable-next-line react/no-array-index-key -- no cambian de orden, y una frase puede dar dos
      <div key={i} className={estilos.marco}>
        <EjercicioEnCurso ejercicio={ejercicio} donde="practica" conIa conFoco={i === 0} />
      </div>
    ))}
    <ListaDeDescartes motivos={motivos} por="por el motor" />
    <p className={estilos.nota}>{fraseDeCosteGastado(costeCentimos)}</p>
  </div>
);
