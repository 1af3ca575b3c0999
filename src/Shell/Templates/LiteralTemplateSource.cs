using Vantorial.Engine;

namespace QV;

/// <summary>
/// Sets up template elements in screens without a configuration: each symbol is its own value. Includes everything
/// below it.
/// </summary>
public sealed class LiteralTemplateSource : Component, ITemplateSource
{
    public string GetReplacement(string symbol, bool isString) => symbol;

    protected override void OnFirstFrame()
    {
        foreach (var element in Object.GetAllBelow<ITemplateAssetElement>(inactiveToo: true)) element.Setup(null, this, this);
    }
}
