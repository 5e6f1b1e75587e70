import { type ReactNode, useEffect, useMemo, useRef, useState } from "react";
import { listarTitulos, normalizarTitulo, type Titulo } from "../../../../comun/texto/titulos.ts";
import { TextoEnLinea } from "../../../piezas/lectura/index.ts";
import { subirHasta } from "../subirHasta.ts";
import estilos from "./apuntes.module.css";
import { elegirApartados } from "./elegirApartados.ts";

interface Props {
  readonly nombre: string;
  readonly texto: string;
  readonly children: ReactNode;
}

/** Donde se lee un apunte. Si es largo, con sus apartados al lado para ir a cada uno. */
export function HojaConIndice({ nombre, texto, children }: Props) {
  const hoja = useRef<HTMLDivElement>(null);
  const apartados = useMemo(() => elegirApartados(texto), [texto]);
  const [buscado, buscar] = useState<Titulo | null>(null);
  // Un apunte largo se va pintando: el título puede tardar un poco en estar.
  useEffect(() => {
    if (buscado === null) return;
    const clave = normalizarTitulo(buscado.titulo);
    const deAntes = listarTitulos(texto.slice(0, buscado.desde)).filter(
      ({ titulo }) => normalizarTitulo(titulo) === clave,
    );
    const intentar = () => {
      if (!subirHasta(hoja.current, buscado.titulo, deAntes.length)) return;
      hoja.current?.focus({ preventScroll: true });
      buscar(null);
    };
    intentar();
    const reloj = setInterval(intentar, 100);
    return () => clearInterval(reloj);
  }, [buscado, texto]);
  return (
    <div className={estilos.conIndice}>
      <div
        ref={hoja}
        role="region"
        aria-label={nombre}
        // Con el teclado no hay otra forma de recorrerla.
        // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
        tabIndex={0}
        className={estilos.hoja}
      >
        {children}
      </div>
      {apartados.length > 0 && (
        <nav aria-label="Apartados de este apunte" className={estilos.indice}>
          <ul>
            {apartados.map((apartado) => (
              <li key={apartado.desde} data-dentro={apartado.nivel > apartados[0]!.nivel || undefined}>
                <button type="button" onClick={() => buscar(apartado)}>
                  <TextoEnLinea texto={apartado.titulo} />
                </button>
              </li>
            ))}
          </ul>
        </nav>
      )}
    </div>
  );
}
