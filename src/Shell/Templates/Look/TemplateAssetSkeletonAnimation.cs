using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Keeps looping one animation on the figure beside it, even if other code changes it.</summary>
public sealed class TemplateAssetSkeletonAnimation : TemplateAssetElement, IUpdate
{
    private string _forcedAnimationName = "";
    private Figure _skeleton = null!;

    [Set, TemplateSymbol(TemplateSymbolType.StringPrimitive)] public string AnimationName { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => _forcedAnimationName = view.Value(AnimationName);

    public void Update()
    {
        if (_forcedAnimationName == "" || IsForced(_skeleton.Animation) || _skeleton.Data is not { } data) return;
        foreach (var animation in data.Animations)
        {
            if (!IsForced(animation.Name)) continue;
            _skeleton.Play(animation.Name, loops: true, mix: 0);
            return;
        }
    }

    protected override void OnCreated() => _skeleton = Object.Need<Figure>();

    private bool IsForced(string? name) => string.Equals(name, _forcedAnimationName, StringComparison.OrdinalIgnoreCase);
}
