using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Moves its object into a section of the screen, such as "MainMenu.scrollview". A proxy keeps it connected to its
/// view.
/// </summary>
public sealed class TemplateAssetSceneAnchor : TemplateAssetElement
{
    private SceneObject? _proxy;

    [Set, TemplateSymbol(TemplateSymbolType.SceneAnchor)] public string Anchor { get; set; } = "";

    /// <summary>
    /// Whether it keeps its local position in the new parent. Otherwise it keeps its position on the screen.
    /// </summary>
    [Set] public bool RelocateOnMove { get; set; } = true;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var anchor = view.Value(Anchor);
        if (anchor.Split('.') is not [var screen, var section, ..])
            throw new FormatException($"\"{anchor}\" is not a screen and section, such as MainMenu.scrollview");
        if (Find(screen, section) is not { } place)
        {
            World.Log.Warning($"TemplateAssetSceneAnchor({Name}) could not find {anchor} in scene {SceneManager.Instance.CurrentScene}");
            return;
        }
        // If it is already in the section, its order is not changed.
        if (Object.Parent == place.Object) return;
        if (!_proxy.IsAlive() && Object.Parent is { } parent) _proxy = LeaveProxy(parent);
        place.AddChild(Transform, worldPositionStays: !RelocateOnMove, after: true);
    }

    private static SceneSectionAnchor? Find(string screen, string section) =>
        SceneManager.Instance.SceneController is { SceneModel: { } model } controller && $"{model.Scene}" == screen
            ? controller.SceneObject.GetAllBelow<SceneSectionAnchor>().Find(anchor => anchor.SectionName == section)
            : null;

    private SceneObject LeaveProxy(SceneObject parent)
    {
        var proxy = new SceneObject($"{Name}-Proxy", parent);
        proxy.Add(new AssetLoadedElementProxy { Proxy = Object });
        proxy.Add(new TemplateAssetElementProxy { Proxy = Object });
        proxy.Add(new TemplateAssetElementRecyclerProxy { Proxy = Object });
        proxy.Add(new TemplateAssetElementRefreshProxy { Proxy = Object });
        proxy.Add(new LayoutElement { Ignore = true });
        if (proxy.Transform is LayoutRect rect) rect.SizeDelta = default;
        return proxy;
    }
}
