using System.Collections;
using QV.Config;

namespace QV;

/// <summary>The symbols with which a view describes its model, each with the function that finds its value. Null is an empty text.</summary>
/// <typeparam name="T">The model, or the view itself.</typeparam>
public sealed class ViewSymbols<T> : IEnumerable
{
    private readonly List<(TemplateSymbolType Type, string Name, Func<T, AbstractStringProvider?> Value)> _symbols = [];

    public void Add(TemplateSymbolType type, string name, Func<T, AbstractStringProvider?> value) => _symbols.Add((type, name, value));

    /// <summary>Adds a text.</summary>
    public void Add(string name, Func<T, string?> value) => Add(TemplateSymbolType.String, name, model => value(model));

    /// <summary>Adds a flag.</summary>
    public void Add(string name, Func<T, bool> isSet) => Add(TemplateSymbolType.Flag, name, model => isSet(model) ? "YES" : "");

    /// <summary>Declares the symbols, for <see cref="TemplateAssetView.PromiseImplicits"/>.</summary>
    public void Promise(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var (type, name, _) in _symbols) addImplicit(type, name);
    }

    /// <summary>Adds the values, for <see cref="TemplateAssetView.DeliverImplicits"/>.</summary>
    public void Deliver(TemplateSymbols replacements, T model)
    {
        foreach (var (_, name, value) in _symbols) replacements.Add(name, value(model) ?? "");
    }

    /// <summary>Adds empty values, for a view without a model.</summary>
    public void DeliverEmpty(TemplateSymbols replacements) => Promise((_, name) => replacements.Add(name, ""));

    IEnumerator IEnumerable.GetEnumerator() => _symbols.GetEnumerator();
}
