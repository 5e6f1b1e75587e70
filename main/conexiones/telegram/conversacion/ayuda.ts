/** Todo lo que entiende el bot, como se lee en el teléfono. */
export const AYUDA_DE_TELEGRAM = `Esto es lo que sé hacer:

· Mándame una foto de un libro o de la pizarra y la guardo. Si este ordenador sabe leer lo que
  pone, le saco el texto; si no sabe, se queda guardada tal cual y te lo digo en su ficha.
· Mándame un PDF, un .docx, un .pptx, un .md o un .txt y lo meto en tu biblioteca.
· Mándame un audio y lo guardo; si tienes montada la transcripción, le saco el texto.
· Escríbeme cualquier cosa y la guardo como nota. Si empiezas con el nombre de una
  asignatura y dos puntos —«Anatomía: el tema 6 no entra»— la guardo en su ficha, que es
  donde la vas a encontrar. Sin asignatura se guarda igual, y sale en la Bandeja de ORVELA
  para que le pongas una; si no tienes ningún curso abierto, en cuanto abras uno.

Cuando algo entra sin asignatura te pongo los botones de tus asignaturas debajo: le das a una
y queda colocado, sin abrir el ordenador.

/hoy — qué toca hoy
/repaso — una tarjeta para repasar de cabeza; la respuesta sale cuando pulses el botón
/nota <texto> — guardar una nota (vale lo de «Asignatura: …»)
/diario <texto> — añadir una línea al Diario de hoy
/pregunta <texto> — preguntarle a Orvela (gasta de tu clave de IA)
/orvela <texto> — lo mismo; «/orvela nueva» empieza la conversación de cero
/ayuda — esto`;
