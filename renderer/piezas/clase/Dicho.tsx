interface Props {
  readonly visto: string;
  readonly dicho: string;
}

/** Un rótulo corto para quien lo ve y entero para quien lo oye. */
export const Dicho = ({ visto, dicho }: Props) => (
  <>
    <span aria-hidden="true">{visto}</span>
    <span className="solo-lector">{dicho}</span>
  </>
);
