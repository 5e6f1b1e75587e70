import { esObjeto } from "../../../comun/objetos.ts";
import { ambitosDeTema, PATRON_DE_CLAVE } from "../../../comun/oposiciones/paquete.ts";
import { citar, type Comprobador, type Ficha } from "./comprobador.ts";
import { limitesDelPaquete as limites, PATRON_DE_TEMA } from "./limites.ts";

/** Devuelve los temas de la oposición, en su orden. */
export function revisarManifest(en: Comprobador, manifest: unknown): ReadonlySet<string> {
  const temas = new Set<string>();
  const aqui = en("manifest");
  if (!esObjeto(manifest)) {
    aqui.mal("falta, o no es un objeto");
    return temas;
  }
  const { formato, version, clave, nombre, actualizado, convocatoria } = manifest;
  if (formato !== "oposicion-orvela") aqui.mal("formato tiene que ser «oposicion-orvela»");
  if (version !== 1) aqui.mal(`versión ${citar(version)}: este ORVELA lee la 1`);
  if (typeof clave !== "string" || !PATRON_DE_CLAVE.test(clave)) {
    aqui.mal("la clave tiene que ser minúsculas, cifras y «_» (de 2 a 40), empezando por una letra");
  }
  aqui.bilingue(nombre, "el nombre");
  aqui.fecha(actualizado, "actualizado");
  if (esObjeto(convocatoria)) revisarConvocatoria(en, convocatoria);
  else aqui.mal("falta la convocatoria");

  for (const [i, tema] of aqui.lista(manifest["temas"], "los temas", 1, limites.temas).entries()) {
    const sitio = en(`manifest · tema ${i + 1}`);
    if (!sitio.ficha(tema)) continue;
    if (typeof tema["id"] !== "string" || !PATRON_DE_TEMA.test(tema["id"])) sitio.mal("el id no es como «T01»");
    else if (temas.has(tema["id"])) sitio.mal(`el tema ${tema["id"]} está dos veces`);
    else {
      temas.add(tema["id"]);
      sitio.unico(tema["id"]);
      const suyo = en(`manifest · ${tema["id"]}`);
      if (!ambitosDeTema.some((bloque) => bloque === tema["bloque"])) {
        suyo.mal("el bloque tiene que ser «transversal» o «especifico»");
      }
      suyo.bilingue(tema["titulo"], "el título");
      suyo.texto(tema["oficial"], "el enunciado oficial");
    }
  }
  return temas;
}

function revisarConvocatoria(en: Comprobador, convocatoria: Ficha): void {
  const { id, dogc, url, examen, partes, criteriosTribunal } = convocatoria;
  const aqui = en("convocatoria");
  aqui.texto(id, "el id");
  aqui.texto(dogc, "el diario oficial");
  aqui.enlace(url, "el enlace");
  if (examen !== null) aqui.texto(examen, "lo que dice del examen");
  for (const [i, parte] of aqui.lista(partes, "las partes", 1, limites.partesDeLaConvocatoria).entries()) {
    const sitio = en(`convocatoria · parte ${i + 1}`);
    if (!sitio.ficha(parte)) continue;
    sitio.bilingue(parte["nombre"], "el nombre");
    const { puntos } = parte;
    const valen = sitio.numero(puntos, "los puntos", 0.01, 1000);
    sitio.numero(parte["minimo"], "el mínimo", 0, valen ? puntos : 1000);
  }
  if (criteriosTribunal !== null && !esObjeto(criteriosTribunal)) {
    aqui.mal("los criterios del tribunal van nulos o como un objeto");
  }
}
