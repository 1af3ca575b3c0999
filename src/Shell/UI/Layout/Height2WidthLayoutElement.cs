using Vantorial.Engine;

namespace QV;

/// <summary>Its rectangle wants to be so many times as high as it is wide.</summary>
public sealed class Height2WidthLayoutElement() : RatioLayoutElement(Axis.Vertical);
