using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The views of gems. Each child is a template, whose name is the key that gem types refer to.</summary>
public sealed class GemPack2 : Component
{
    private Dictionary<string, SceneObject>? _templateMap;

    public IEnumerable<GemPackKey> Kvs => Object.Children.Select(gem => new GemPackKey(gem.Name, gem));

    public IReadOnlyDictionary<string, SceneObject> TemplateMap
    {
        get
        {
            if (_templateMap is not null) return _templateMap;
            _templateMap = [];
            foreach (var (key, gem) in Kvs) _templateMap[key] = gem;
            return _templateMap;
        }
    }

    public SceneObject GetGem(GemType type) => TemplateMap.TryGetValue(type.GemPackKey, out var gem)
        ? gem : throw new KeyNotFoundException($"Missing bound object for GemPack {Name} for key {type.GemPackKey}.");

    public SceneObject GetGem(BoardGem gem) => GetGem(gem.GemType);

    public void ForEachTemplate(Action<SceneObject> action)
    {
        ArgumentNullException.ThrowIfNull(action);
        foreach (var gem in TemplateMap.Values) action(gem);
    }
}

/// <summary>A template of a pack with its key.</summary>
public readonly record struct GemPackKey(string Key, SceneObject Value);
