// Corre antes de pintar nada, y por eso no es un módulo: quien estudia de noche no quiere un fogonazo cada vez que abre.
// Los ajustes llegan después y mandan; esto sólo recuerda cómo se veía la última vez.
try {
  const tema = localStorage.getItem("orvela.tema");
  if (tema) document.documentElement.dataset.tema = tema;
} catch {
  // Sin sitio donde recordarlo se empieza en claro.
}
