using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object only if there is no inset at that edge; inverted, only if there is one.</summary>
public sealed class SafeAreaVisibility : Component, ITemplateAssetElement
{
    public enum Edge { Top, Bottom, Left, Right }

    [Set(Name = "edge")] public Edge At { get; set; }
    [Set] public bool Invert { get; set; }

    public Scene AnalyticsFromScene { get; set; }
    public string? AnalyticsFromInfo { get; set; }

    public void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var insets = SafeAreaUtil.GetInsets();
        var isCovered = At switch
        {
            Edge.Top => insets.Top,
            Edge.Bottom => insets.Bottom,
            Edge.Left => insets.Left,
            Edge.Right => insets.Right,
            _ => 0,
        } > 0;
        Object.Active = isCovered == Invert;
    }
}
