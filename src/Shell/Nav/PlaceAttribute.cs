namespace QV;

/// <summary>
/// Names a screen, so that content, links and other features can open it: "Settings", or "Store/Gem" with an argument.
/// Put it on a model that needs no argument, or on a static method of the model that takes the argument and returns the
/// model, or null if there is no such thing to show.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method, AllowMultiple = true, Inherited = false)]
public sealed class PlaceAttribute(string name) : Attribute
{
    public string Name => name;

    /// <summary>Gives way to another model with the same place.</summary>
    public bool IsPlaceholder { get; init; }
}
