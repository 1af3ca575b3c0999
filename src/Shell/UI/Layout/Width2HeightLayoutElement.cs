using Vantorial.Engine;

namespace QV;

/// <summary>Its rectangle wants to be so many times as wide as it is high, as it was laid out last.</summary>
public sealed class Width2HeightLayoutElement() : RatioLayoutElement(Axis.Horizontal);
