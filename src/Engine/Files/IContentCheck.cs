namespace Vantorial.Engine;

/// <summary>A component that refers to objects by name, and can report missing ones before it is activated.</summary>
public interface IContentCheck
{
    /// <summary>Returns the errors. Called by the content check on objects that are not activated.</summary>
    IEnumerable<string> FindMistakes();
}
