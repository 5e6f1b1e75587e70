import type { ReactNode } from "react";
import type { ApartadoDelTema } from "../../../bridge/contrato/paqueteDeOposicion.ts";
import { type LenguaDeOposicion, lenguaDelTexto, type TextoBilingue } from "../../../comun/oposiciones/paquete.ts";
import { crearIdDeOposicion } from "../../../comun/oposiciones/tarjetas.ts";
import { Boton, Insignia, unir } from "../../kit/index.ts";
import { Plegable } from "../../piezas/index.ts";
import { VistaDeLectura } from "../../piezas/lectura/index.ts";
import type { PropsDePestana } from "../pestanas.ts";
import estilos from "../Oposiciones.module.css";
import { EnlaceExterno } from "../piezas/EnlaceExterno.tsx";
import { Texto } from "../piezas/Texto.tsx";
import { usarMandarAlRepaso } from "./usarMandarAlRepaso.ts";

interface Props extends PropsDePestana {
  readonly apartado: ApartadoDelTema;
  readonly preguntas: number;
  readonly alPracticar: () => void;
}

export const ApartadoDeTema = (props: Props) => {
  const { id, titulo, oficial } = props.apartado;
  return (
    <Plegable
      titulo={
        <>
          {id} · <Texto de={titulo} lengua={props.lengua} />{" "}
          {oficial !== null && <Insignia>Temario oficial {oficial}</Insignia>}
        </>
      }
    >
      <Contenido {...props} />
    </Plegable>
  );
};

function Contenido({ apartado, preguntas, indice, lengua, alCambiar, alPracticar }: Props) {
  const { id, desarrollo, clave, trampas, normativa, novedades } = apartado;
  const [mandando, mandar] = usarMandarAlRepaso({ indice, alCambiar }, "apartado");
  const estaEnElRepaso = indice.enElRepaso.includes(crearIdDeOposicion(indice.clave, "apartado", id) ?? "");
  const suya = lenguaDelTexto(desarrollo, lengua);
  return (
    <>
      <div lang={suya}>
        <VistaDeLectura texto={desarrollo[suya]} />
      </div>
      <Ideas titulo="Lo esencial" ideas={clave} lengua={lengua} marco={estilos.esencial} />
      <Ideas titulo="Trampas" ideas={trampas} lengua={lengua} marco={estilos.trampas} />
      {normativa.length > 0 && (
        <Bloque titulo="Normativa">
          {normativa.map(({ norma, articulos, url }, i) => (
            <li key={i}>
              <EnlaceExterno a={url}>{norma}</EnlaceExterno>
              {articulos.trim() && ` · ${articulos}`}
            </li>
          ))}
        </Bloque>
      )}
      {novedades.length > 0 && (
        <Bloque titulo="Novedades">
          {novedades.map(({ texto, fuente }, i) => (
            <li key={i}>
              <Texto de={texto} lengua={lengua} /> ({fuente})
            </li>
          ))}
        </Bloque>
      )}
      <div className={estilos.fila}>
        <Boton tamano="sm" disabled={preguntas === 0} onClick={alPracticar}>
          Practicar este apartado
        </Boton>
        {estaEnElRepaso ? (
          <Insignia icono="comprobado">Lo esencial ya está en tu repaso</Insignia>
        ) : (
          <Boton tamano="sm" cargando={mandando} onClick={() => void mandar([id])}>
            Lo esencial, al repaso
          </Boton>
        )}
        {preguntas === 0 && <p className={estilos.nota}>Este apartado todavía no tiene preguntas.</p>}
      </div>
    </>
  );
}

interface PropsDeBloque {
  readonly titulo: string;
  readonly marco?: string | undefined;
  readonly children: ReactNode;
}

const Bloque = ({ titulo, marco, children }: PropsDeBloque) => (
  <section className={unir(estilos.bloque, marco)}>
    <h3 className={estilos.titulo}>{titulo}</h3>
    <ul className={`puntos ${estilos.puntos}`}>{children}</ul>
  </section>
);

interface PropsDeIdeas {
  readonly titulo: string;
  readonly ideas: readonly TextoBilingue[];
  readonly lengua: LenguaDeOposicion;
  readonly marco: string | undefined;
}

const Ideas = ({ titulo, ideas, lengua, marco }: PropsDeIdeas) =>
  ideas.length > 0 && (
    <Bloque titulo={titulo} marco={marco}>
      {ideas.map((idea, i) => (
        <li key={i}>
          <Texto de={idea} lengua={lengua} />
        </li>
      ))}
    </Bloque>
  );
