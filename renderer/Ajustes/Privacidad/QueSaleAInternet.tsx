import { useState } from "react";
import type { FilaDeRuta } from "../../../bridge/contrato/ia.ts";
import { DIRECCIONES_DE_ACTUALIZACION } from "../../../comun/identidad.ts";
import { nombreDeFuncion } from "../../../comun/inteligencia/funciones.ts";
import { FUNCIONES_SIN_USAR } from "../funcionesSinUsar.ts";
import { descargasDeVoz } from "../../../comun/sonido/descargasDeVoz.ts";
import { AlmacenDelProveedorDeIA, AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { Boton, EstadoDeCarga, Insignia, Losa, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../losas.module.css";
import { aQuienVa } from "./aQuienVa.ts";
import { decirLasPuertas } from "./decirLasPuertas.ts";
import estilos from "./QueSaleAInternet.module.css";

async function leerLoQueSale() {
  const { ia } = orvela;
  const [{ cual, lista, claves }, rutas, soloLocal] = await Promise.all([ia.proveedores(), ia.rutas(), ia.soloLocal()]);
  return { proveedor: lista.find(({ clave }) => clave === cual)!, hayClave: claves[cual], rutas, soloLocal };
}

export function QueSaleAInternet() {
  const carga = usarLectura(leerLoQueSale);
  const esLocal = AlmacenDelProveedorDeIA((proveedor) => proveedor.esLocal);
  return (
    <Losa
      ancla="ajuste-que-sale"
      titulo="Qué sale a internet, y con qué"
      ayudaDe="que-sale-a-internet"
      pie="Función por función, qué datos tuyos viajan. Sale de la misma tabla que decide qué modelo hace cada cosa: lo que apagues allí deja de salir aquí."
    >
      <EstadoDeCarga carga={carga} alto={320}>
        {({ rutas, ...situacion }) => {
          const [fuerte, resto] = aQuienVa({ ...situacion, esLocal });
          return (
            <div className="columna-24">
              <div className={comunes.caja}>
                <p>
                  <strong>{fuerte}</strong> {resto}
                </p>
                <p>{decirLasPuertas(orvela.entorno.musicaDisponible, DIRECCIONES_DE_ACTUALIZACION.configuradas)}</p>
              </div>
              <DescargaDeLaVoz />
              <LoQueMandaCadaFuncion rutas={rutas} />
              <div className="fila">
                <Boton onClick={() => AlmacenDeNavegacion.getState().ir("ajustes", { pestana: "inteligencia" })}>
                  Apagar o encender funciones
                </Boton>
                <p className={comunes.nota}>Se hace en Inteligencia, junto al modelo de cada una.</p>
              </div>
            </div>
          );
        }}
      </EstadoDeCarga>
    </Losa>
  );
}

const sitio = ({ url }: { readonly url: string }) => new URL(url).host;
const SITIO_DEL_PROGRAMA = sitio(descargasDeVoz.programa);
const SITIOS_DE_LOS_MODELOS = [...new Set(Object.values(descargasDeVoz.modelos).map(sitio))];

const DescargaDeLaVoz = () => (
  <div className={comunes.caja}>
    <h3 className={`${comunes.titulo} fila`}>
      La descarga de la voz
      {[...new Set([SITIO_DEL_PROGRAMA, ...SITIOS_DE_LOS_MODELOS])].map((uno) => (
        <Insignia key={uno}>{uno}</Insignia>
      ))}
    </h3>
    <p>
      Sólo cuando pulsas «Descargar e instalar» en Conexiones → Voz y lo confirmas en la ventana que se abre: el
      programa de transcripción, de {SITIO_DEL_PROGRAMA} (en Windows), y el modelo de voz, de{" "}
      {SITIOS_DE_LOS_MODELOS.join(" y ")}. Se pide el fichero y nada más: no se manda nada tuyo, ni un audio ni un dato.
      Lo que se baja se comprueba con su huella, y después la transcripción se hace en este ordenador.
    </p>
  </div>
);

function LoQueMandaCadaFuncion({ rutas }: { readonly rutas: readonly FilaDeRuta[] }) {
  const [todas, verTodas] = useState(false);
  const apagadas = rutas.filter(({ apagada }) => apagada).length;
  return (
    <div className={comunes.grupo}>
      <ul className={estilos.funciones}>
        {rutas
          .filter(({ apagada }) => todas || !apagada)
          .map(({ funcion, apagada, queSale, ahora }) => (
            <li key={funcion}>
              <h3 className={`${comunes.titulo} fila`}>
                {nombreDeFuncion(funcion)}
                {apagada && <Insignia tono="aviso">Apagada: no manda nada</Insignia>}
                {FUNCIONES_SIN_USAR.has(funcion) && <Insignia>Aún no se usa</Insignia>}
              </h3>
              <p>{queSale}</p>
              {!FUNCIONES_SIN_USAR.has(funcion) && <p className={comunes.nota}>Hoy contestaría {ahora.modelo}.</p>}
            </li>
          ))}
      </ul>
      {apagadas > 0 && (
        <div className="fila">
          <Boton variante="fantasma" activo={todas} onClick={() => verTodas(!todas)}>
            {todas ? "Ver sólo las que están encendidas" : `Ver también las ${apagadas} apagadas`}
          </Boton>
        </div>
      )}
    </div>
  );
}
