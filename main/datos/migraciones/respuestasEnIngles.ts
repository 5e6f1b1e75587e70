/**
 * Una respuesta en inglés sólo suma o resta si se comprobó en español: acertada en los dos idiomas, suma; fallada
 * también en español, resta; y lo demás no cuenta. Lo aplican la 055 y la 056, y con ellas queda fijo.
 */
export const DECIDIR_LAS_RESPUESTAS_EN_INGLES = `
UPDATE respuestas SET idioma_paso = CASE
  WHEN respuesta_es IS NOT NULL THEN 'en_espanol'
  WHEN respuesta <> '' THEN 'sin_comprobar' END
WHERE idioma = 'en';
UPDATE respuestas SET idioma_veredicto = CASE
  WHEN idioma_paso IS NOT 'en_espanol' THEN NULL
  WHEN respuesta_es IS NOT correcta_snapshot THEN 'contenido'
  WHEN respuesta IS NOT correcta_snapshot THEN 'idioma' END
WHERE idioma = 'en';
UPDATE respuestas SET fallo_idioma = idioma_veredicto IS 'idioma' WHERE idioma = 'en';
UPDATE respuestas SET correcta = CASE
  WHEN idioma_paso IS NOT 'en_espanol' OR idioma_veredicto = 'idioma' THEN NULL
  ELSE idioma_veredicto IS NULL END
WHERE idioma = 'en' AND examen_id IN (SELECT id FROM examenes WHERE estado = 'corregido');
`;
