/** Lo que se ve en el navegador al volver de Google. Título y texto son frases fijas del programa. */
export const paginaDeRespuestaDeGoogle = (titulo: string, texto: string): string => `<!doctype html>
<html lang="es">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<meta name="color-scheme" content="light dark">
<title>ORVELA</title>
<style>
  body { min-height: 90vh; display: grid; place-content: center; padding: 1rem; text-align: center; font: 1.1rem/1.5 system-ui, sans-serif }
  h1 { font-size: 1.6rem }
  p { max-width: 32rem }
</style>
<h1>${titulo}</h1>
<p>${texto}</p>
</html>`;
