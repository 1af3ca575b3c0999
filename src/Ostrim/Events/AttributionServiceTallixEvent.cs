namespace Quorvik.Ostrim;

/// <summary>An event of the game for the attribution service, in a category of the game's choice.</summary>
public sealed class AttributionServiceTallixEvent(string category, string name) : CustomEvent(category, name)
{
    /// <inheritdoc cref="CustomEvent.SetDimension"/>
    public void SetCustomDimension(string dimension, object? value) => SetDimension(dimension, value);
}
