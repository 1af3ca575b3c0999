namespace Vantorial.Engine;

/// <summary>A component that refers to objects by name, and can tell before it lives which of them are not there.</summary>
public interface IContentCheck
{
    /// <summary>Asked by the content check, of a tree that was built but not woken.</summary>
    IEnumerable<string> FindMistakes();
}
