using Vantorial.Engine;

namespace QV;

/// <summary>For screens that no configuration words: a symbol stands for itself. It sets up everything below it.</summary>
public sealed class LiteralTemplateSource : Component, ITemplateSource
{
    public string GetReplacement(string symbol, bool isString) => symbol;

    protected override void OnFirstFrame()
    {
        foreach (var element in Object.GetAllBelow<ITemplateAssetElement>(inactiveToo: true)) element.Setup(null, this, this);
    }
}
