/** Las dicen el núcleo, en la terminal y al contestar, y la losa de Ajustes. */
export const MENSAJES_DE_ACTUALIZACION = {
  desdeElCodigo: "ORVELA se ha abierto desde su código fuente: aquí no hay nada que actualizar.",
  sinConfigurar: "Esta copia no lleva configurado de dónde bajar las versiones nuevas.",
  apagado: "Tienes apagado el comprobar sola. Puedes buscar ahora mismo con el botón.",
  hayQueBajarlaAMano:
    "En el Mac la instalación automática no funciona: ORVELA no va firmada, y macOS rechaza actualizar una aplicación sin firma. Se descarga de la página y se sustituye a mano.",
  noSeDescargaSola: "Aquí no se puede descargar la actualización. Se baja de la página.",
  sinPaquete: "Todavía no hay descarga para el Mac de esta versión. Se publica en unos días.",
  nadaDescargado: "Todavía no hay ninguna versión descargada.",
  primeroBuscar: "Primero busca si hay una versión nueva.",
  descargada: "Descargada. Se instalará al reiniciar.",
  instalando: "Cerrando para instalar. ORVELA se abrirá sola cuando termine.",
} as const;
