using Vantorial.Engine;

namespace QV;

/// <summary>Marks the templates of the board's tiles.</summary>
public sealed class TileRenderer : Component;
