import { procedenciaDeLector, pulirTexto, recortarResultado, type ResultadoDeExtraccion } from "../../extraer/index.ts";
import { plataforma } from "../../nucleo/index.ts";

type Respuesta = Awaited<ReturnType<ReturnType<typeof plataforma>["ocrLocal"]>>;

/** Una foto siempre se guarda: si no se le puede sacar el texto, queda dicho por qué. */
export async function leerFoto(ruta: string): Promise<ResultadoDeExtraccion> {
  const respuesta = await plataforma().ocrLocal(ruta);
  const motor = respuesta.estado === "sin_motor" ? null : respuesta.motor;
  const texto = respuesta.estado === "texto" ? pulirTexto(respuesta.texto) : "";
  return recortarResultado(texto, {
    procedencia: procedenciaDeLector(motor ?? "ningún lector de fotos", texto !== ""),
    estructura: { formato: "texto", titulos: 0, listas: 0, tablas: 0 },
    ocr: texto !== "",
    ocr_estado: respuesta.estado,
    ocr_motor: motor,
    sin_texto_todavia: texto === "",
    nota_de_lectura: notaDeLaFoto(respuesta),
  });
}

function notaDeLaFoto(respuesta: Respuesta): string {
  switch (respuesta.estado) {
    case "texto":
      return (
        `El texto de esta foto lo ha leído ${respuesta.motor} en este mismo ordenador. La foto no ha salido de aquí, y ` +
        "lo que pone puede tener erratas: compruébalo con la foto delante antes de estudiártelo."
      );
    case "sin_texto":
      return (
        `${respuesta.motor} ha mirado esta foto en este ordenador y no ha encontrado ninguna letra. ` +
        "Suele pasar con la letra a mano, con una foto movida o con un dibujo. La foto se ha guardado entera."
      );
    case "sin_motor":
      return (
        "Esta foto se ha guardado entera, pero este ordenador no sabe leer lo que pone en ella y ORVELA no manda fotos " +
        "a ninguna parte. Se queda sin texto: no se puede buscar dentro. Lo que te importe de ella, escríbelo tú en un " +
        "apunte."
      );
    case "no_instalado":
      return (
        `Esta foto se ha guardado entera. Para sacarle el texto aquí mismo hace falta ${respuesta.motor}, que no está ` +
        "instalado en este ordenador, así que se queda sin texto: no se puede buscar dentro."
      );
    case "ha_fallado":
      return `Esta foto se ha guardado entera, pero ${respuesta.motor} no ha podido leerla: ${respuesta.queja}. Se queda sin texto.`;
  }
}
