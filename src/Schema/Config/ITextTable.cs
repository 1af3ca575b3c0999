namespace QV.Config;

/// <summary>The texts of the language that the player reads.</summary>
public interface ITextTable
{
    bool TryGet(string key, out string? text);
}
