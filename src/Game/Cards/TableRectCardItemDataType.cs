namespace QV;

/// <summary>What a cell of a <see cref="TableRectCardItemDataSource{T}"/> contains. Empty cells fill up the last row.</summary>
public enum TableRectCardItemDataType { None, Card, EmptyCard, Footer, EmptyFooter }
