using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A part of a view that is worded by the configuration.</summary>
public interface ITemplateAssetElement
{
    /// <summary>Where it is shown, for the history of presses.</summary>
    Scene AnalyticsFromScene { get; set; }
    string? AnalyticsFromInfo { get; set; }

    /// <param name="source">Runs the element's routines.</param>
    void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source);
}

/// <summary>Gives back what it has made before its view is set up anew.</summary>
public interface ITemplateAssetElementRecycler
{
    void Recycle();
}

/// <summary>Changes with the time of day. Its view calls it when its moment has come.</summary>
public interface ITemplateAssetElementRefresh
{
    /// <summary>By the server's clock.</summary>
    DateTime NextRefreshTime { get; }

    void Refresh();
}

/// <summary>Knows what the symbols of a view stand for.</summary>
public interface ITemplateSource
{
    /// <param name="symbol">"{price}" is what the view has under that name. Anything else stands for itself.</param>
    /// <param name="isString">A text for the player, in his language.</param>
    string GetReplacement(string symbol, bool isString);
}

/// <summary>Adds symbols of its own to those of the view beside it.</summary>
public interface ITemplateExtension
{
    /// <summary>Tells which, for checks of templates.</summary>
    void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit);

    void DeliverImplicits(TemplateSymbols replacements);

    /// <summary>Tells which symbols it reads itself.</summary>
    void DependentSymbols(Action<TemplateSymbolType, string> addSymbol);
}
