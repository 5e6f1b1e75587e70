import { type KeyboardEvent, type RefObject, useEffect, useEffectEvent, useRef } from "react";
import {
  abrirCapa,
  acercarEncuadre,
  Boton,
  cerrarCapa,
  type Encuadre,
  esLaDeArriba,
  normalizarEncuadre,
  retenerElTabulador,
  zoomMaximo,
  zoomMinimo,
} from "../../../kit/index.ts";
import estilos from "./EncuadreDePortada.module.css";
import { usarArrastreDeLaFoto } from "./usarArrastreDeLaFoto.ts";

interface Props {
  readonly encuadre: Encuadre;
  readonly imagen: HTMLImageElement;
  /** La portada, que es por donde se ve la foto. */
  readonly caja: RefObject<HTMLElement | null>;
  readonly alCambiar: (encuadre: Encuadre) => void;
  readonly alTerminar: (guardar: boolean) => void;
}

const pasoDeEncuadre = 0.02;
const pasoDeEncuadreLargo = 0.1;

/** Con cada flecha la foto va hacia donde apunta: el punto que manda, al revés. */
const FLECHAS: Readonly<Record<string, readonly [x: number, y: number]>> = {
  ArrowLeft: [1, 0],
  ArrowRight: [-1, 0],
  ArrowUp: [0, 1],
  ArrowDown: [0, -1],
};
const AMPLIACIONES: Readonly<Record<string, number>> = { "+": 0.1, "=": 0.1, "-": -0.1, "−": -0.1 };

/** Encima de la portada, para elegir qué parte de la foto se ve: arrastrándola, con la rueda o con el teclado. */
export function EncuadreDePortada({ encuadre, imagen, caja, alCambiar, alTerminar }: Props) {
  const capa = useRef<HTMLDivElement>(null);
  const superficie = useRef<HTMLDivElement>(null);
  const arrastre = usarArrastreDeLaFoto({ encuadre, imagen, caja, alCambiar });
  const cambiar = (cambios: Partial<Encuadre>) => alCambiar(normalizarEncuadre({ ...encuadre, ...cambios }));

  const dejarlo = useEffectEvent(() => alTerminar(false));
  useEffect(() => {
    const manija = abrirCapa("encuadre-de-la-portada");
    superficie.current?.focus({ preventScroll: true });
    const alPulsarTecla = (suceso: globalThis.KeyboardEvent) => {
      if (!esLaDeArriba(manija) || !capa.current) return;
      if (suceso.key === "Tab") retenerElTabulador(suceso, capa.current);
      if (suceso.key !== "Escape") return;
      suceso.preventDefault();
      suceso.stopPropagation();
      dejarlo();
    };
    document.addEventListener("keydown", alPulsarTecla, true);
    return () => {
      document.removeEventListener("keydown", alPulsarTecla, true);
      cerrarCapa(manija);
    };
  }, []);

  // React escucha la rueda sin poder pararla, y la página se desplazaría a la vez.
  const alGirarLaRueda = useEffectEvent((suceso: WheelEvent) => {
    suceso.preventDefault();
    // Los dedos que se separan en un panel táctil llegan como una rueda con Control, y mucho más despacio.
    cambiar({ zoom: acercarEncuadre(encuadre.zoom, suceso.ctrlKey ? suceso.deltaY * 4 : suceso.deltaY) });
  });
  useEffect(() => {
    const zona = superficie.current;
    const oyente = (suceso: WheelEvent) => alGirarLaRueda(suceso);
    zona?.addEventListener("wheel", oyente, { passive: false });
    return () => zona?.removeEventListener("wheel", oyente);
  }, []);

  const alPulsarTecla = (suceso: KeyboardEvent) => {
    if (suceso.ctrlKey || suceso.metaKey || suceso.altKey) return;
    const flecha = FLECHAS[suceso.key];
    const ampliacion = AMPLIACIONES[suceso.key];
    if (flecha) {
      const paso = suceso.shiftKey ? pasoDeEncuadreLargo : pasoDeEncuadre;
      cambiar({ x: encuadre.x + flecha[0] * paso, y: encuadre.y + flecha[1] * paso });
    } else if (ampliacion !== undefined) cambiar({ zoom: encuadre.zoom + ampliacion });
    else if (suceso.key === "Enter") alTerminar(true);
    else return;
    suceso.preventDefault();
    suceso.stopPropagation();
  };

  const enCifras = Math.round(encuadre.zoom * 100);
  return (
    <div ref={capa} className={estilos.capa}>
      {/* Es la foto misma la que se maneja: ningún control corriente se mueve en dos direcciones. */}
      {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions */}
      <div
        ref={superficie}
        role="application"
        aria-roledescription="encuadre"
        aria-label="Encuadre de la portada. Arrastra la foto o usa las flechas para moverla, más y menos para ampliarla. Intro guarda, Escape deja lo de antes."
        // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
        tabIndex={0}
        className={estilos.superficie}
        onKeyDown={alPulsarTecla}
        {...arrastre}
      />
      <div role="toolbar" aria-label="Encuadre" className={estilos.barra}>
        <label className={estilos.zoom}>
          Zoom
          <input
            type="range"
            min={zoomMinimo * 100}
            max={zoomMaximo * 100}
            value={enCifras}
            aria-valuetext={`${enCifras} %`}
            onChange={({ target }) => cambiar({ zoom: Number(target.value) / 100 })}
          />
        </label>
        <Boton tamano="sm" onClick={() => alTerminar(false)}>
          Cancelar
        </Boton>
        <Boton tamano="sm" variante="primario" onClick={() => alTerminar(true)}>
          Hecho
        </Boton>
      </div>
      <p className={estilos.nota}>Arrastra para colocar la foto</p>
    </div>
  );
}
