namespace QV;

/// <summary>
/// Gives a screen a name by which content, links and other features can open it: "Settings", or "Store/Gem" with an
/// argument. Apply it to a model with a parameterless constructor, or to a static method of the model that takes the
/// argument and returns the model, or null if the argument is invalid.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method, AllowMultiple = true, Inherited = false)]
public sealed class PlaceAttribute(string name) : Attribute
{
    public string Name => name;
}
