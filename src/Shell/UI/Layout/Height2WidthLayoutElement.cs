using Vantorial.Engine;

namespace QV;

/// <summary>Requests a height that is a multiple of its width.</summary>
public sealed class Height2WidthLayoutElement() : RatioLayoutElement(Axis.Vertical);
