/** Condición SQL de las preguntas que puede usar un examen: ni archivadas, ni en cuarentena, ni apartadas. */
export const PREGUNTA_EN_EL_BANCO =
  "archivada_en IS NULL AND activa = 1 AND sin_revisar = 0 AND COALESCE(veredicto, '') <> 'descartar'";
