using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>What gems look like: each child is one to be copied, and its name the key by which gem types ask for it.</summary>
public sealed class GemPack2 : Component
{
    private Dictionary<string, SceneObject>? _templateMap;

    public IReadOnlyDictionary<string, SceneObject> TemplateMap => _templateMap ??= Object.Children.ToDictionary(gem => gem.Name);

    public SceneObject GetGem(GemType type) => TemplateMap[type.GemPackKey];

    public SceneObject GetGem(BoardGem gem) => GetGem(gem.GemType);
}
