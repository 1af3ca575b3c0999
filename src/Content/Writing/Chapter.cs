using QV.Config;
using QV.Profile;
using QV.Server;

namespace QV.Content;

/// <summary>
/// A part of the game's content. A class that derives from it is found by itself. What a chapter leaves out of a record
/// is empty: no asset, no condition, no cost.
/// </summary>
public abstract class Chapter
{
    /// <summary>What the client loads.</summary>
    protected Data Data { get; private set; } = null!;

    /// <summary>What only the server knows.</summary>
    protected Rules Rules { get; private set; } = null!;

    public virtual void Write() { }

    /// <summary>When all chapters are written, for what is made of others' records.</summary>
    public virtual void Revise() { }

    internal Chapter For(Data data, Rules rules)
    {
        (Data, Rules) = (data, rules);
        return this;
    }

    /// <summary>A text as it stands in English. Other languages have their file in content/texts, which names it so.</summary>
    protected static LocalizedString Text(string english) => LocalizedString.CreateString(english);

    /// <summary>A text that code asks for by its key.</summary>
    protected static LocalizedString Text(string key, string english) => LocalizedString.Create(key, english);

    /// <summary>A text that a record names by nothing but its key.</summary>
    protected string KeyOf(string key, string english)
    {
        (Data.LocalizationData ??= new(Languages.English, [])).Strings[key] = Text(key, english);
        return key;
    }

    /// <summary>An asset that goes by its path in content/.</summary>
    protected string AssetOf(string path)
    {
        Data.Assets[path] = Members.Complete(new Asset { AssetId = path, AssetPath = path });
        return path;
    }

    protected static Reward Currency(string id, long amount) => new(id, LootItemType.Currency, amount);

    /// <summary>At its first level.</summary>
    protected static Reward Hero(string id) => new(id, LootItemType.Hero, 0);

    protected static Reward Gift(string id, long amount) => new(id, LootItemType.Gift, amount);
}
