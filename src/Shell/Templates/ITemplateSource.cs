namespace QV;

/// <summary>Provides the values of a view's symbols.</summary>
public interface ITemplateSource
{
    /// <param name="symbol">"{price}" is replaced with the view's value of that name. Other texts are returned
    /// unchanged.</param>
    /// <param name="isString">Whether it is a localised text.</param>
    string GetReplacement(string symbol, bool isString);
}
