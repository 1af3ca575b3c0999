using Vantorial.Engine;

namespace QV;

/// <summary>Requests a width that is a multiple of its last height.</summary>
public sealed class Width2HeightLayoutElement() : RatioLayoutElement(Axis.Horizontal);
