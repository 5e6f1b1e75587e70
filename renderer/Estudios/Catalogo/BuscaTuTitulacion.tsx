import { type KeyboardEvent, useEffect, useMemo, useRef, useState } from "react";
import type { Titulacion, TitulacionAplicada } from "../../../bridge/contrato/catalogo.ts";
import { usarPeticionConFallo } from "../../almacenes/index.ts";
import { prepararBuscador } from "./prepararBuscador.ts";
import { CampoDeTexto, EstadoDeCarga, Fallo, Losa, usarLectura } from "../../kit/index.ts";
import { recogerElFoco } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./BuscaTuTitulacion.module.css";
import { UnaTitulacion } from "./UnaTitulacion.tsx";

const TITULACIONES_A_LA_VISTA = 60;

interface Props {
  /** Se acaba de pedir: el teclado espera en el campo. */
  readonly pedido: boolean;
  readonly alAplicar: (puesta: TitulacionAplicada) => unknown;
}

/** Encuentra lo que se estudia en el catálogo y, si se saben, pone sus asignaturas en el curso abierto. */
export const BuscaTuTitulacion = (props: Props) => (
  <Losa
    nivel={3}
    titulo="¿Qué estás estudiando?"
    ayuda="Elegir tu titulación del catálogo te pone las asignaturas, si se saben. Ahorra escribir doce asignaturas a mano el primer día."
    pie="Elígelo y te pongo las asignaturas, si se saben."
  >
    <EstadoDeCarga carga={usarLectura(orvela.catalogo.listar)} alto={180}>
      {(catalogo) => <Buscador catalogo={catalogo} {...props} />}
    </EstadoDeCarga>
  </Losa>
);

function Buscador({ catalogo, pedido, alAplicar }: Props & { readonly catalogo: readonly Titulacion[] }) {
  const [texto, ponerTexto] = useState("");
  const [abierta, ponerAbierta] = useState<string | null>(null);
  const [poniendo, pedir, fallo] = usarPeticionConFallo();
  const campo = useRef<HTMLInputElement>(null);
  useEffect(() => {
    if (pedido) recogerElFoco(campo.current ?? undefined);
  }, [pedido]);
  const buscar = useMemo(() => prepararBuscador(catalogo), [catalogo]);
  const titulaciones = useMemo(
    () =>
      texto.trim() === ""
        ? catalogo.filter(({ detalle }) => detalle === "completa")
        : buscar(texto).slice(0, TITULACIONES_A_LA_VISTA),
    [catalogo, buscar, texto],
  );

  const aplicar = ({ clave }: Titulacion) =>
    pedir(async () => {
      const puesta = await orvela.catalogo.aplicar(clave);
      campo.current?.focus(); // el botón pulsado se va con su ficha
      ponerAbierta(null);
      await alAplicar(puesta);
    });

  const alPulsarTecla = (suceso: KeyboardEvent) => {
    const [primera] = titulaciones;
    if (suceso.key === "Enter" && !suceso.nativeEvent.isComposing && primera) ponerAbierta(primera.clave);
  };

  return (
    <div className="columna-12">
      <Fallo porque={fallo} />
      <CampoDeTexto
        ref={campo}
        etiqueta="Busca tu titulación"
        placeholder="Bachillerato, enfermería, bombero, administrativo…"
        autoComplete="off"
        spellCheck={false}
        value={texto}
        onChange={({ target }) => {
          ponerTexto(target.value);
          ponerAbierta(null);
        }}
        onKeyDown={alPulsarTecla}
      />
      {titulaciones.length === 0 ? (
        <NoEsta />
      ) : (
        <ul className={estilos.lista}>
          {titulaciones.map((titulacion) => (
            <UnaTitulacion
              key={titulacion.clave}
              titulacion={titulacion}
              abierta={titulacion.clave === abierta}
              poniendo={poniendo}
              alPulsar={() => ponerAbierta(titulacion.clave === abierta ? null : titulacion.clave)}
              alPonerla={() => void aplicar(titulacion)}
            />
          ))}
        </ul>
      )}
    </div>
  );
}

const NoEsta = () => (
  <div role="status" className={estilos.noEsta}>
    <p>
      No tengo esa en el catálogo, y son muchas más de las que caben en una lista: cada convocatoria de oposición y cada
      plan de carrera es distinto.
    </p>
    <p>Añade las asignaturas a mano en esta misma pantalla.</p>
  </div>
);
