import { type AjustesGuardados, validarAjusteDeAspecto } from "./valoresDeAspecto.ts";

/** Qué parte de la foto se ve: el punto que manda, en fracciones de la foto, y cuánto se amplía. */
export interface Encuadre {
  readonly x: number;
  readonly y: number;
  readonly zoom: number;
}
interface Medidas {
  readonly ancho: number;
  readonly alto: number;
}

export const zoomMinimo = 1;
export const zoomMaximo = 2;

export const encuadreCentrado: Encuadre = { x: 0.5, y: 0.5, zoom: 1 };
export const posicionDeEncuadre: Readonly<Record<string, number>> = { arriba: 0, centro: 0.5, abajo: 1 };

/** La franja de la portada donde va el saludo, en fracciones: ahí se mide si la foto deja leer. */
export const areasDelSaludo = {
  banda: { x0: 0, x1: 1, y0: 0.3, y1: 1 },
  alta: { x0: 0, x1: 1, y0: 0.5, y1: 1 },
  centrada: { x0: 0, x1: 1, y0: 0.15, y1: 0.85 },
} as const;

export function leerEncuadre(ajustes: AjustesGuardados): Encuadre {
  const foco = validarAjusteDeAspecto(ajustes, "portada_foco_y");
  // Quien eligió arriba, centro o abajo antes de poder arrastrar la foto no tiene foco guardado.
  const vertical =
    foco === ajustes["portada_foco_y"]
      ? Number(foco) / 100
      : posicionDeEncuadre[validarAjusteDeAspecto(ajustes, "portada_encuadre")]!;
  return {
    x: Number(validarAjusteDeAspecto(ajustes, "portada_foco_x")) / 100,
    y: vertical,
    zoom: Number(validarAjusteDeAspecto(ajustes, "portada_zoom")) / 100,
  };
}

const acotar = (valor: number, minimo: number, maximo: number) =>
  Number.isFinite(valor) ? Math.round(Math.min(Math.max(valor, minimo), maximo) * 100) / 100 : minimo;

export const normalizarEncuadre = ({ x, y, zoom }: Encuadre): Encuadre => ({
  x: acotar(x, 0, 1),
  y: acotar(y, 0, 1),
  zoom: acotar(zoom, zoomMinimo, zoomMaximo),
});

export function encuadreAAjustes(encuadre: Encuadre) {
  const { x, y, zoom } = normalizarEncuadre(encuadre);
  const enCentesimas = (valor: number) => String(Math.round(valor * 100));
  return { portada_foco_x: enCentesimas(x), portada_foco_y: enCentesimas(y), portada_zoom: enCentesimas(zoom) };
}

/** El trozo de la foto que se ve en la caja, en píxeles de la foto. */
export function encajarImagen(
  imagen: Medidas,
  caja: Medidas,
  { x, y, zoom }: Encuadre,
): Medidas & Pick<Encuadre, "x" | "y"> {
  const escala = Math.max(caja.ancho / imagen.ancho, caja.alto / imagen.alto);
  const [ancho, alto] = [caja.ancho / escala, caja.alto / escala];
  return {
    x: (imagen.ancho - ancho / zoom) * x,
    y: (imagen.alto - alto / zoom) * y,
    ancho: ancho / zoom,
    alto: alto / zoom,
  };
}

/** Lo que la foto se mueve al arrastrarla (dx, dy) píxeles dentro de su caja. */
export function moverEncuadre(encuadre: Encuadre, dx: number, dy: number, imagen: Medidas, caja: Medidas): Encuadre {
  if (Math.min(imagen.ancho, imagen.alto, caja.ancho, caja.alto) <= 0) return encuadre;
  const escala = Math.max(caja.ancho / imagen.ancho, caja.alto / imagen.alto) * encuadre.zoom;
  const sobraX = imagen.ancho * escala - caja.ancho;
  const sobraY = imagen.alto * escala - caja.alto;
  return normalizarEncuadre({
    ...encuadre,
    x: sobraX > 0.5 ? encuadre.x - dx / sobraX : encuadre.x,
    y: sobraY > 0.5 ? encuadre.y - dy / sobraY : encuadre.y,
  });
}

/** Rueda hacia abajo aleja, hacia arriba acerca. */
export const acercarEncuadre = (zoom: number, paso: number): number =>
  acotar(zoom * Math.exp(-paso * 0.002), zoomMinimo, zoomMaximo);
