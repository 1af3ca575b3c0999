using QV.Config;

namespace QV;

/// <summary>Adds symbols of its own to those of the view beside it.</summary>
public interface ITemplateExtension
{
    /// <summary>Tells which, for checks of templates.</summary>
    void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit);

    void DeliverImplicits(TemplateSymbols replacements);

    /// <summary>Tells which symbols it reads itself.</summary>
    void DependentSymbols(Action<TemplateSymbolType, string> addSymbol);
}
