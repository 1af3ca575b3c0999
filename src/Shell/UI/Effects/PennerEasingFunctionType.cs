namespace QV;

/// <summary>Scene files and configurations refer to the curves by these numbers.</summary>
public enum PennerEasingFunctionType
{
    Linear = 0,
    ExpoEaseIn, ExpoEaseOut, ExpoEaseInOut, ExpoEaseOutIn,
    CircEaseIn, CircEaseOut, CircEaseInOut, CircEaseOutIn,
    QuadEaseIn, QuadEaseOut, QuadEaseInOut, QuadEaseOutIn,
    SineEaseIn, SineEaseOut, SineEaseInOut, SineEaseOutIn,
    CubicEaseIn, CubicEaseOut, CubicEaseInOut, CubicEaseOutIn,
    QuartEaseIn, QuartEaseOut, QuartEaseInOut, QuartEaseOutIn,
    QuintEaseIn, QuintEaseOut, QuintEaseInOut, QuintEaseOutIn,
    ElasticEaseIn, ElasticEaseOut, ElasticEaseInOut, ElasticEaseOutIn,
    BounceEaseIn, BounceEaseOut, BounceEaseInOut, BounceEaseOutIn,
    BackEaseIn, BackEaseOut, BackEaseInOut, BackEaseOutIn,
}
