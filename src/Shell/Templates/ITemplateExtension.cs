using QV.Config;

namespace QV;

/// <summary>Adds its own symbols to those of the view beside it.</summary>
public interface ITemplateExtension
{
    /// <summary>Declares the added symbols, for the validation of templates.</summary>
    void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit);

    void DeliverImplicits(TemplateSymbols replacements);

    /// <summary>Declares the symbols that it reads.</summary>
    void DependentSymbols(Action<TemplateSymbolType, string> addSymbol);
}
