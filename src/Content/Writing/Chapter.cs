using QV.Config;
using QV.Profile;
using QV.Server;
using QV.Wire;

namespace QV.Content;

/// <summary>
/// A part of the game's content. Derived classes are found automatically. Members that a chapter doesn't set
/// are empty: no asset, no condition, no cost.
/// </summary>
public abstract class Chapter
{
    /// <summary>The configuration for clients.</summary>
    protected Data Data { get; private set; } = null!;

    /// <summary>The configuration that only the server has.</summary>
    protected Rules Rules { get; private set; } = null!;

    public virtual void Write() { }

    /// <summary>Runs after all chapters are written, for records that depend on those of other chapters.</summary>
    public virtual void Revise() { }

    internal Chapter For(Data data, Rules rules)
    {
        (Data, Rules) = (data, rules);
        return this;
    }

    /// <summary>Creates a text from its English form. The files in content/texts translate it by this form.</summary>
    protected static LocalizedString Text(string english) => LocalizedString.CreateString(english);

    /// <summary>Creates a text that code looks up by its key.</summary>
    protected static LocalizedString Text(string key, string english) => LocalizedString.Create(key, english);

    /// <summary>Adds a text for a record that stores only the key, and returns the key.</summary>
    protected string KeyOf(string key, string english)
    {
        (Data.LocalizationData ??= new(Languages.English, [])).Strings[key] = Text(key, english);
        return key;
    }

    /// <summary>Creates a text of the server's rules, and adds it to the configuration for clients, where the server finds its translations.</summary>
    protected LocalizedString Told(string english)
    {
        var text = Text(english);
        KeyOf(text.Key!, english);
        return text;
    }

    /// <summary>Registers an asset by its path in content/, and returns its id.</summary>
    protected string AssetOf(string path)
    {
        Data.Assets[path] = Members.Complete(new Asset { AssetId = path, AssetPath = path });
        return path;
    }

    /// <summary>Defines the texts that replace the symbols of a view, and returns the id by which records refer to them.</summary>
    protected string AddTemplate(string id, params (string Symbol, string Text)[] symbols)
    {
        Data.Templates[id] = [.. symbols.Select(static symbol => new TemplateReplacement(symbol.Symbol, symbol.Text))];
        return id;
    }

    protected static T Copy<T>(T record) where T : Record, new()
    {
        var writing = new TTinyProtocol();
        record.Write(writing);
        return new TTinyProtocol(writing.Written.ToArray()).Read<T>();
    }

    protected static Reward Currency(string id, long amount) => new(id, LootItemType.Currency, amount);

    /// <summary>Creates a reward at the first level.</summary>
    protected static Reward Hero(string id) => new(id, LootItemType.Hero, 0);

    /// <summary>Creates a reward at the first level.</summary>
    protected static Reward Relic(string id) => new(id, LootItemType.Relic, 0);

    protected static Reward Gift(string id, long amount) => new(id, LootItemType.Gift, amount);
}
