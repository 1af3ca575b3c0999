namespace QV;

/// <summary>Knows what the symbols of a view stand for.</summary>
public interface ITemplateSource
{
    /// <param name="symbol">"{price}" is what the view has under that name. Anything else stands for itself.</param>
    /// <param name="isString">A text for the player, in his language.</param>
    string GetReplacement(string symbol, bool isString);
}
