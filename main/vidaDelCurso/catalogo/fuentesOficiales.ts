/** Dónde se comprobó lo que dice el catálogo. En pantalla sólo sale el sitio, así que va sin «www.». */
export const FUENTES_OFICIALES = {
  bachillerato:
    "https://educagob.educacionfpydeportes.gob.es/curriculo/curriculo-lomloe/menu-curriculos-basicos/bachillerato.html",
  familiasDeFp: "https://todofp.es/que-estudiar/familias-profesionales.html",
  accesoEnCataluna: "https://universitats.gencat.cat/ca/proves-majors/25-anys/",
} as const;
