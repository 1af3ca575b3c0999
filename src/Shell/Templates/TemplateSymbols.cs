using QV.Config;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>The symbols of one view and their values, which come from its templates, its model and scripts.</summary>
public sealed class TemplateSymbols
{
    private readonly Dictionary<string, Symbol> _symbols = [];

    public IReadOnlyCollection<string> Names => _symbols.Keys;

    /// <summary>Setting a value replaces an existing one. Used by scripts and other extensions.</summary>
    public AbstractStringProvider this[string name]
    {
        get => _symbols[name].Value;
        set => _symbols[name] = _symbols.GetValueOrDefault(name) with { Value = value };
    }

    /// <summary>Adds a symbol of the view's model. It overrides a template's symbol of the same name.</summary>
    public void Add(string name, AbstractStringProvider value)
    {
        if (_symbols.GetValueOrDefault(name).TemplateId is { } template)
            World.Current.Log.Error($"the template {template} defines {name}, which is a word of the view");
        _symbols[name] = new(value);
    }

    /// <summary>
    /// Adds a symbol of a template. Later templates override earlier ones, but may use the format arguments of the
    /// earlier definition.
    /// </summary>
    internal void Define(string templateId, TemplateReplacement replacement, Data data)
    {
        var format = replacement.HasFormatValues() ? replacement.GetFormatValues(data) : _symbols.GetValueOrDefault(replacement.SymbolId).Format;
        _symbols[replacement.SymbolId] = new(replacement.GetReplacement(), templateId, format);
    }

    /// <returns>Null for an unknown name.</returns>
    internal string? Read(string name, bool isString)
    {
        if (!_symbols.TryGetValue(name, out var symbol)) return null;
        var english = symbol.Value.ToString();
        var text = isString && symbol.TemplateId is { } template ? Localize(english, template, name) : english;
        return symbol.Format is { } values ? WordedText.Fill(text, english, [.. values]) : text;
    }

    private static string Localize(string text, string template, string name)
    {
        var texts = LocalizationManager.Instance;
        return texts.TryGet($"Templates.{template}.{name}", out var found) || texts.TryGet(Util.MD5HexDigest(text), out found) ? found! : text;
    }

    /// <param name="TemplateId">Null for symbols that are defined in code.</param>
    private readonly record struct Symbol(AbstractStringProvider Value, string? TemplateId = null, List<string>? Format = null);
}
