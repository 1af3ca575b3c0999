namespace QV.Config;

/// <summary>The texts in the player's language.</summary>
public interface ITextTable
{
    bool TryGet(string key, out string? text);
}
